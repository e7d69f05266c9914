// Raiders, waves and animals.
#include "game/tables/check/check.h"
#include "game/tables/defence_tables.h"
#include "game/tables/raid_tables.h"

namespace ember::check {

void Raids(Report& report) {
  for (int chapter = 1; chapter <= 3; ++chapter) {
    Rows<Monsters_DataGetter>(report, chapter, [&](const Monsters_PropertyBase& row, const Subject& subject) {
      if (!row.Name.empty()) subject.Text("Name", row.Name);
      subject.Sprite("monstericon", row.Icon);
      subject.Asset("model", "models/" + row.ModelName + ".mesh");
      subject.Template("a hit", row.hitEffName);
      subject.Rule(row.size > 0 && row.Hp > 0 && row.attackCD > 0 && row.walkSpeed > 0 && row.runSpeed > 0,
                   "size, Hp, attackCD, walkSpeed and runSpeed should be above 0");
      subject.Rule(row.RangedAtk == 0 || !row.bulletName.empty(), "bulletName should say what it shoots");
      subject.Template("a missile", row.bulletName);
      subject.Template("a trail", row.bulletTrail);
      subject.Rule(row.ID != 6 || (row.MT > 0 && row.shieldSpeed > 0),
                   "number 6 comes with a shield: MT and shieldSpeed");
    });
    int wave = 0;
    Rows<MonsterInvasion_DataGetter>(
        report, chapter, [&](const MonsterInvasion_PropertyBase& row, const Subject& subject) {
          subject.Rule(row.boID == ++wave, "the waves should follow each other from 1");
          subject.Pairs("monsterType", row.monsterType);
          int raiders = 0;
          for (size_t i = 0; i + 1 < row.monsterType.size(); i += 2) {
            raiders += row.monsterType[i + 1];
            subject.Rule(row.monsterType[i] == 0 || Has<Monsters_DataGetter>(row.monsterType[i], chapter),
                         "monsterType names raider " + std::to_string(row.monsterType[i]) + ", which Monsters lacks");
          }
          subject.Rule(raiders > 0, "monsterType should bring at least one raider");
          subject.Rule(row.MaxMonsterCount > 0, "MaxMonsterCount should be at least 1, or nobody lands");
          subject.Rule(row.HPRote > 0 && row.speedRote > 0, "HPRote and speedRote should be above 0");
          subject.Rule(row.InbreakTime > 0 && row.InvadeReadinessTime > 0,
                       "InbreakTime and InvadeReadinessTime should be above 0");
          subject.Rule(row.intervalDay > 0 && row.failIntervalDay > 0,
                       "intervalDay and failIntervalDay should be at least 1");
          subject.Pairs("BoundReveuenProp", row.BoundReveuenProp);
          for (size_t i = 0; i < row.BoundReveuenProp.size(); i += 2)
            subject.Resource("BoundReveuenProp", row.BoundReveuenProp[i], chapter);
          for (auto* roll : {&row.RoteReveuenProp1, &row.RoteReveuenProp2, &row.RoteReveuenProp3}) {
            if (roll->empty()) continue;
            subject.Rule(
                roll->size() == 3 && (*roll)[1] > 0,
                "a RoteReveuenProp should be a resource, a chance above 0 and a number; leave it out to have none");
            subject.Resource("RoteReveuenProp", (*roll)[0], chapter);
          }
        });
    Rows<PZBAnimal_DataGetter>(report, chapter, [&](const PZBAnimal_PropertyBase& row, const Subject& subject) {
      subject.Rule(row.HP > 0 && row.MoveSp > 0 && row.InjuredSp > 0, "HP, MoveSp and InjuredSp should be above 0");
      subject.Template("an animal", row.mode);
    });
    Rows<PZBShip_DataGetter>(report, chapter, [&](const PZBShip_PropertyBase& row, const Subject& subject) {
      subject.Rule(!row.canId.empty(), "canId should name an animal; the sick may turn into one");
      subject.Rule(row.canId.size() == row.canNum.size() && row.canId.size() == row.canCD.size(),
                   "canId, canNum and canCD should be equally long");
      subject.Rule(std::set(row.canId.begin(), row.canId.end()).size() == row.canId.size(),
                   "canId names an animal twice");
      for (int animal : row.canId)
        subject.Rule(Has<PZBAnimal_DataGetter>(animal, chapter),
                     "canId names animal " + std::to_string(animal) + ", which PZBAnimal lacks");
    });
    for (auto& wall : PZBWall_DataGetter::GetArray())
      if (!Has<PZBShip_DataGetter>(wall.ID, chapter))
        report.Say("PZBShip", chapter, "level " + std::to_string(wall.ID) + " of the wall is missing");
  }
}

} // namespace ember::check
