namespace actor;

public enum FaceDirection { Left, Right }
