#define TABLES_HERE // it is read here; see table.h
#include "game/spare/non_chapter_map.h"
