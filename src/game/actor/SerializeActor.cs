namespace actor;

/// <summary>Saved state of a villager. The member names are part of the save format.</summary>
/// <param name="id">The villager: see <see cref="ActorData.id"/>.</param>
/// <param name="name">The same villager by name, as in the oldest saves.</param>
/// <param name="isLock">Whether the villager has yet to arrive in the village, or has left it.</param>
/// <param name="isBanned">Whether the villager has left for good.</param>
/// <param name="isDisableThisDay">Whether the villager is hidden until the next day.</param>
/// <param name="isPauseBehaviour">Whether the schedule is suspended: see <see cref="ActorSystem.PauseSchedule"/>.</param>
public sealed record SerializeActor(int id, string name, bool isLock, bool isBanned, bool isDisableThisDay, bool isPauseBehaviour);
