/*
 * Keys under which StatSystem and SkillSystem keep experience; each Fitness level also adds 10 to
 * the maximum energy.
 */
namespace player;

public enum StatType { Beauty, Fitness, Communication, Intelligence }

public enum SkillType { Fishing, Gardening, Cooking, Crafting }
