namespace actor;

/// <summary>What a face shows while somebody speaks: everyday, startled, shy, angry, sad, happy.</summary>
public enum Expression { Normal, Kaget, Malu, Marah, Sedih, Senang }

/// <summary>
/// What the face of a figure in the world shows. The first are those of <see cref="Expression"/>, in its order. With the
/// others he blinks, speaks, looks before or behind him or down, shuts one eye, yawns, sleeps, sulks.
/// </summary>
public enum Face { Normal, Kaget, Malu, Marah, Sedih, Senang, Kedip, Bicara, Lirik, Toleh, Baca, Bidik, Nguap, Tidur, Manyun }
