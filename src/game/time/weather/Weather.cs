namespace time;

public enum Weather { Any, Clear, Rainy }
