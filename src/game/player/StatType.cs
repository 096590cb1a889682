namespace player;

public enum StatType { Beauty, Fitness, Communication, Intelligence }
