using System.Linq.Expressions;
using System.Reflection;
using core;
using engine.tests;

namespace gameEvent.tests;

public sealed class GameEventsTests
{
    [Fact]
    public void After_a_clear_nobody_listens_to_any_of_the_news()
    {
        using var quiet = new QuietStage();
        EventInfo[] news = typeof(GameEvents).GetEvents();
        foreach (EventInfo one in news) one.AddEventHandler(null, DeafHandlerFor(one.EventHandlerType!));
        Assert.Equal(news.Length, NewsWithListeners());

        GameEvents.Clear();

        Assert.Equal(0, NewsWithListeners());
    }

    private static int NewsWithListeners() => typeof(GameEvents)
        .GetFields(BindingFlags.Static | BindingFlags.NonPublic)
        .Count(field => field.GetValue(null) is Delegate);

    private static Delegate DeafHandlerFor(Type handler)
    {
        ParameterInfo[] parameters = handler.GetMethod("Invoke")!.GetParameters();
        return Expression
            .Lambda(handler, Expression.Empty(), parameters.Select(taken => Expression.Parameter(taken.ParameterType))).Compile();
    }
}
