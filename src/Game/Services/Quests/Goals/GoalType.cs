/*
 * Sorts goals by kind for Goal.Type; a goal that doesn't override that property reports Empty,
 * although CollectResource is the zero value.
 */
namespace VazuZududuv.Goals;

public enum GoalType
{
    CollectResource,
    AccumulateResource,
    UnlockResource,
    BuildBuilding,
    RemoveObstacle,
    RemoveGroupObstacle,
    RemoveSpecificObstacle,
    RestoreObject,
    RestoreFullObject,
    UpgradeBuilding,
    StartProduction,
    ExchangeResource,
    UpgradeDecor,
    Empty,
}
