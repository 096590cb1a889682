namespace save;

/// <summary>The places for saved games. All are kept alike; the names stand in saves.</summary>
public enum UserFileType { None, Local_0, Local_1, Local_2, Net_0, Net_1, Net_2, Paid_0 }
