namespace environment;

/// <summary>What a house is made of and furnished with.</summary>
public abstract class HouseItem : GridObjectItem;
