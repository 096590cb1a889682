/*
 * Uses reflection to give all public events of GameEvents an empty handler, then checks that Clear
 * leaves none, so a newly added event is covered without changing the test.
 */
using System.Linq.Expressions;
using System.Reflection;
using core;

namespace gameEvent.tests;

public sealed class GameEventsTests
{
    [Fact]
    public void Clear_removes_the_handlers_of_all_game_events()
    {
        using var testStage = new TestStage();
        EventInfo[] events = typeof(GameEvents).GetEvents();
        foreach (EventInfo gameEvent in events) gameEvent.AddEventHandler(null, EmptyHandlerFor(gameEvent.EventHandlerType!));
        Assert.Equal(events.Length, CountEventsWithHandlers());

        GameEvents.Clear();

        Assert.Equal(0, CountEventsWithHandlers());
    }

    /// <summary>
    /// An event declared without accessors keeps its handlers in a private static field, which is
    /// null when there are none and then not counted.
    /// </summary>
    private static int CountEventsWithHandlers() => typeof(GameEvents)
        .GetFields(BindingFlags.Static | BindingFlags.NonPublic)
        .Count(field => field.GetValue(null) is Delegate);

    /// <summary>
    /// Builds a lambda with the parameters of the delegate type and an empty body, so it suits only
    /// delegates that return void.
    /// </summary>
    private static Delegate EmptyHandlerFor(Type handler)
    {
        ParameterInfo[] parameters = handler.GetMethod("Invoke")!.GetParameters();
        return Expression
            .Lambda(handler, Expression.Empty(), parameters.Select(parameter => Expression.Parameter(parameter.ParameterType))).Compile();
    }
}
