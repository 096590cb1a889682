using engine.tests;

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
        energy.Changed += _ => received.Add(energy);

        energy.SetValue(5);
        energy.SetValue(5);

        Assert.Equal([5, 5], received);
    }

    [Fact]
    public void Map_notifies_subscribers_of_a_key_before_Changed_handlers()
    {
        var map = new EnumValueMap<Purse, int>(key => 10 * (int)key);
        List<string> received = [];
        map.Changed += (key, value) => received.Add($"{key} {value}");
        map.Subscribe(Purse.Ticket, value => received.Add($"watched {value}"));

        map.Set(Purse.Ticket, 7);
        map.Set(Purse.Money, 3);

        Assert.Equal(["watched 7", "Ticket 7", "Money 3"], received);
        Assert.Equal((2, 3, 7), (map.Count, map.Get(Purse.Money), map.Get(Purse.Ticket)));
        Assert.Throws<KeyNotFoundException>(() => map.Set((Purse)2, 1));
    }
}
