namespace item;

/// <summary>One piece of something that the player can own.</summary>
public interface IItem;
