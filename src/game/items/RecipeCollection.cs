using core;

namespace item;

/// <summary>A recipe book: what can be made at a stove, or at a workbench.</summary>
public sealed class RecipeCollection : DataCollection<Recipe>;
