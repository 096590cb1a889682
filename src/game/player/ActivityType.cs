namespace player;

/// <summary>What she can train for money.</summary>
public enum ActivityType { Gym, LesKomunikasi, LesPengetahuan, PerpusPengetahuan, SalonKecantikan }
