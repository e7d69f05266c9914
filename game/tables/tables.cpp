// Where the tables are compiled; see table.h.
#define TABLES_HERE
#include "game/tables/box_tables.h"
#include "game/tables/building_tables.h"
#include "game/tables/card_tables.h"
#include "game/tables/defence_tables.h"
#include "game/tables/offer_tables.h"
#include "game/tables/raid_tables.h"
#include "game/tables/resource_tables.h"
#include "game/tables/stage_tables.h"
#include "game/tables/task_tables.h"
#include "game/tables/technology_tables.h"
#include "game/tables/villager_tables.h"
#include "game/tables/world_tables.h"
