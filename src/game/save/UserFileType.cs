namespace save;

/// <summary>Slots for saved games. All work alike; the names are stored in saves.</summary>
public enum UserFileType { None, Local_0, Local_1, Local_2, Net_0, Net_1, Net_2, Paid_0 }
