/*
 * Keys of the experience that SkillSystem keeps; a new one also needs its own line in Save and
 * Load there.
 */
namespace player;

public enum SkillType { Fishing, Gardening, Cooking, Crafting }
