namespace actor;

/// <summary>What a face shows while somebody speaks: everyday, startled, shy, angry, sad, happy.</summary>
public enum Expression { Normal, Kaget, Malu, Marah, Sedih, Senang }
