/*
 * Checks two holders that report writes: `Observable` with a single value and `EnumValueMap` with
 * one value per enum member. Handlers add what they receive to a list, which shows the number and
 * order of the calls.
 */
namespace tovarine.util.tests;

public sealed class ObservableTests : IDisposable
{
    private enum Purse { Money, Ticket }

    private readonly TestStage _testStage = new();

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Fact]
    public void Observable_raises_Changed_for_every_write_even_of_the_same_value()
    {
        var energy = new Observable<int>(0);
        List<int> received = [];
        // Reads `energy` instead of the argument, so the new value must already be stored when the
        // event is raised.
        energy.Changed += _ => received.Add(energy);

        energy.SetValue(5);
        energy.SetValue(5);

        Assert.Equal([5, 5], received);
    }

    [Fact]
    public void Map_notifies_subscribers_of_a_key_before_listeners_of_Changed()
    {
        EnumValueMap<Purse, int> map = CreateMap();
        List<string> received = [];
        map.Changed += (key, value) => received.Add($"{key} {value}");
        // Subscribes after the listener of `Changed` but is called before it, so the order doesn't
        // depend on who came first.
        map.Subscribe(Purse.Ticket, value => received.Add($"subscriber {value}"));

        map.Set(Purse.Ticket, 7);
        map.Set(Purse.Money, 3);

        Assert.Equal(["subscriber 7", "Ticket 7", "Money 3"], received);
    }

    [Fact]
    public void Map_has_a_value_for_each_member_of_the_enum()
    {
        EnumValueMap<Purse, int> map = CreateMap();

        Assert.Equal(2, map.Count);
        Assert.Equal((0, 10), (map.Get(Purse.Money), map.Get(Purse.Ticket)));
        Assert.Throws<KeyNotFoundException>(() => map.Set((Purse)2, 1));
    }

    /// <summary>
    /// The function gives the start value of each key: 0 for `Money` and 10 for `Ticket`.
    /// </summary>
    private static EnumValueMap<Purse, int> CreateMap() => new(static key => 10 * (int)key);
}
