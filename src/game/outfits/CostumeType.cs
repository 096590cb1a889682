namespace outfit;

/// <summary>The six things that she wears at once, one piece of each. Saves know these names.</summary>
public enum CostumeType { Hair, Dress, Outer, Pants, Sock, Shoes }
