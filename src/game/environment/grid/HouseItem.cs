namespace environment;

/// <summary>Base class of items for building and furnishing a house.</summary>
public abstract class HouseItem : GridObjectItem;
