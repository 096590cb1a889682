/*
 * Checks the event bus: the order of listeners, changes to them during an event, coroutine events,
 * failures and clearing. EVENT is static, so the constructor creates it with the three private
 * event types below and Dispose creates it again without them. Listeners write to the shared list
 * _events, and a test compares that list with the expected sequence. Coroutine events run through
 * RoutineRunner and advance only while the test stage plays.
 */
using System.Collections;
using flows;
using tovarine.util;

namespace gameEvent.tests;

public sealed class EventBusTests : IDisposable
{
    private readonly TestStage _testStage = new();
    private readonly List<string> _events = [];

    public EventBusTests() => EVENT.Create([typeof(Gong), typeof(Feast), typeof(Question)]);

    public void Dispose()
    {
        EVENT.Create();
        _testStage.Dispose();
    }

    [Fact]
    public void Listeners_are_called_in_registration_order()
    {
        EVENT.Register<Gong>(Wake);
        EVENT.Register<Gong>(Count);
        EVENT.Register<Gong>(Wake);

        EVENT.Invoke(new Gong(Strokes: 3));

        Assert.Equal(["wakes", "3", "wakes"], _events);
    }

    [Fact]
    public void Removing_a_listener_that_was_added_twice_removes_the_last_registration()
    {
        EVENT.Register<Gong>(Wake);
        EVENT.Register<Gong>(Count);
        EVENT.Register<Gong>(Wake);

        // Of Wake, Count, Wake the last goes, leaving "wakes", "3". Removing the first instead
        // would give "3", "wakes".
        EVENT.Remove<Gong>(Wake);
        EVENT.Invoke(new Gong(Strokes: 3));

        Assert.Equal(["wakes", "3"], _events);
    }

    [Fact]
    public void Listeners_changed_during_an_event_take_effect_from_the_next_one()
    {
        // During the first event Count is still called although Swap has removed it, and the new
        // Wake is not, giving "1". The second event calls Swap and that one Wake. Swap then adds
        // another Wake, which would be heard from the third event on, and its removal of an absent
        // Count must do no harm.
        void Swap()
        {
            EVENT.Remove<Gong>(Count);
            EVENT.Register<Gong>(Wake);
        }
        EVENT.Register<Gong>(Swap);
        EVENT.Register<Gong>(Count);

        EVENT.Invoke(new Gong(1));
        Assert.Equal(["1"], _events);
        EVENT.Invoke(new Gong(2));
        Assert.Equal(["1", "wakes"], _events);
    }

    [Fact]
    public void Coroutine_event_waits_for_each_listener()
    {
        IEnumerator Cook(Feast feast)
        {
            _events.Add($"cooks {feast.Dish}");
            yield return Yields.HalfSecond;
            _events.Add("has cooked");
        }
        IEnumerator Eat()
        {
            _events.Add("eats");
            yield return null;
        }
        EVENT.Register<Feast>(Cook);
        // A plain method may also listen to a coroutine event. It runs in its turn, after Cook has
        // finished waiting.
        EVENT.Register<Feast>(Wake);
        EVENT.Register<Feast>(Eat);

        RoutineInstance feast = RoutineRunner.Run(EVENT.YieldInvoke(new Feast("soto")), "feast");
        // The event is already under way, so Eat is still called: the listeners are fixed when it
        // starts.
        EVENT.Remove<Feast>(Eat);
        // Cook waits half a second. At 0.4 seconds it is still waiting and nobody after it has
        // run; at 0.6 seconds all three are done.
        _testStage.Play(seconds: 0.4f);
        Assert.Equal(["cooks soto"], _events);
        _testStage.Play(seconds: 0.2f);

        Assert.Equal(["cooks soto", "has cooked", "wakes", "eats"], _events);
        Assert.True(feast.IsComplete);
    }

    [Fact]
    public void Failing_listener_does_not_stop_the_others()
    {
        static void Trip() => throw new InvalidOperationException("tripped");
        // Fails only after its first yield, so the bus must also catch errors while a coroutine is
        // being advanced, not just when a listener is called.
        static IEnumerator Fall()
        {
            yield return null;
            Trip();
        }
        EVENT.Register<Gong>(Trip);
        EVENT.Register<Gong>(Wake);
        EVENT.Register<Feast>(Fall);
        EVENT.Register<Feast>(Wake);

        EVENT.Invoke<Gong>();
        RoutineInstance feast = RoutineRunner.Run(EVENT.YieldInvoke(new Feast("soto")), "feast");
        _testStage.Play(seconds: 0.1f);

        Assert.Equal(["wakes", "wakes"], _events);
        Assert.True(feast.IsComplete);
        // One error comes from Trip in the plain event and one from Fall in the coroutine event.
        Assert.Equal(2, _testStage.LoggedErrors.Count);
    }

    [Fact]
    public void ClearAll_keeps_listeners_of_events_marked_INonAutoClearEvent()
    {
        EVENT.Register<Gong>(_ => _events.Add("gong"));
        EVENT.Register<Question>(_ => _events.Add("question"));

        EVENT.ClearAll();
        EVENT.Invoke<Gong>();
        EVENT.Invoke<Question>();

        Assert.Equal(["question"], _events);
    }

    [Fact]
    public void Clear_removes_the_listeners_of_any_event()
    {
        EVENT.Register<Question>(Wake);

        EVENT.Clear<Question>();
        EVENT.Invoke<Question>();

        Assert.Empty(_events);
    }

    [Fact]
    public void Every_event_type_of_the_game_is_registered()
    {
        // Searches the game's assembly for types that implement an event interface. A new event
        // type missing from EventTypes.All fails here, and so does a listed type that is no event.
        IEnumerable<Type> kinds = typeof(EVENT).Assembly.GetTypes()
            .Where(type => !type.IsInterface && (type.IsAssignableTo(typeof(IEvent)) || type.IsAssignableTo(typeof(IEnumeratorEvent))));

        Assert.Equal(kinds.Select(kind => kind.Name).Order(), EventTypes.All.Select(kind => kind.Name).Order());
    }

    private void Wake() => _events.Add("wakes");
    private void Count(Gong gong) => _events.Add($"{gong.Strokes}");

    private readonly record struct Gong(int Strokes) : IEvent;
    private readonly record struct Feast(string Dish) : IEnumeratorEvent;
    /// <summary>
    /// The second interface exempts it from ClearAll, but not from Clear for this type.
    /// </summary>
    private readonly record struct Question : IEvent, INonAutoClearEvent;
}
