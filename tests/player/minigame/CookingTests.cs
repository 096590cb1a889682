using engine.tests;
using flows;
using item;

namespace minigame.tests;

public sealed class CookingTests : IDisposable
{
    private readonly QuietStage _quiet = new();

    public void Dispose() => _quiet.EndWell();

    /// <summary>A simulated player with imprecise timing cooks a thousand dishes of each kind.</summary>
    [Theory]
    [InlineData(1, 1, 0.99, 1)]
    [InlineData(2, 1, 0.9, 0.99)]
    [InlineData(3, 2, 0.7, 0.85)]
    public async Task First_dishes_are_easy_and_two_pans_are_harder(int tier, int pans, double from, double to)
    {
        await _quiet.Stage.Content.AddKinds().Load();
        CookingData.Setting setting = _quiet.Stage.Content.Get<CookingData>("Cooking").SettingFor(tier);

        int done = Enumerable.Range(0, 1000).Count(_ => new Cook(setting, pans, _quiet.Stage.Random).Finishes());

        Assert.InRange(done / 1000.0, from, to);
    }

    [Theory]
    [InlineData(0, 15, 10)]
    [InlineData(5, 0, 35)]
    public async Task Higher_cooking_level_gives_better_dishes(int level, int worse, int better)
    {
        await _quiet.Stage.Content.AddKinds().Load();
        CalculateQuality odds = _quiet.Stage.Content.Get<CookingData>("Cooking").calculateQuality;
        ItemQuality[] things = [ItemQuality.Biasa, ItemQuality.Bagus, ItemQuality.Superior];

        ItemQuality[] dishes = [.. Enumerable.Range(0, 2000).Select(_ => odds.GetQuality(things, level, _quiet.Stage.Random))];

        Assert.Equal(worse, dishes.Count(static dish => dish == ItemQuality.Biasa) / 20.0, tolerance: 3);
        Assert.Equal(better, dishes.Count(static dish => dish == ItemQuality.Superior) / 20.0, tolerance: 3);
    }

    [Fact]
    public void Each_ingredient_comes_once_with_its_own_target_zones()
    {
        var pan = new Main(new CookingData.Setting(), count: 4, _quiet.Stage.Random);
        List<int> came = [];
        List<MainTarget> zones = [];
        pan.Judged += _ => came.Add(pan.CurrentIndex);
        pan.Play();
        while (pan.IsPlaying)
        {
            pan.Advance(0.02f);
            if (pan.X > pan.FirstTarget.MidPos) continue;

            Assert.Equal((pan.SecondTargetLeft.MaxPos, pan.SecondTargetRight.MinPos), (pan.FirstTarget.MinPos, pan.FirstTarget.MaxPos));
            zones.Add(pan.FirstTarget);
            pan.Drop();
            pan.Drop(); // a second drop is ignored
        }

        Assert.True(pan.IsDone);
        Assert.Equal([0, 1, 2, 3], came.Order());
        Assert.Equal(4, zones.Distinct().Count());
    }

    [Fact]
    public void Lenient_pan_repeats_the_first_missed_ingredient_once()
    {
        var pan = new Main(new CookingData.Setting(), count: 4, _quiet.Stage.Random) { IsLenient = true };
        List<(int Thing, Grade Grade)> came = [];
        pan.Judged += grade => came.Add((pan.CurrentIndex, grade));
        pan.Play();
        while (pan.IsPlaying) pan.Advance(0.02f); // without any input

        Assert.Equal([(came[0].Thing, Grade.Again), (came[0].Thing, Grade.Fail)], came);
    }

    [Theory]
    [InlineData(-50, false)] // the edges only touch
    [InlineData(-49, true)]
    public void Ingredient_hits_a_target_zone_only_if_they_overlap(float x, bool isCaught) =>
        Assert.Equal(isCaught, new MainTarget(x, 50).Overlaps(new MainTarget(0, 50)));

    /// <summary>A simulated player, who drops too early or too late and serves only one pan at a time.</summary>
    private sealed class Cook
    {
        private const float SecondsForOtherHand = 0.3f;

        private readonly RandomSource _random;
        private readonly Main[] _pans;
        private readonly float[] _lateSeconds;
        private float _busySeconds;

        public Cook(CookingData.Setting setting, int pans, RandomSource random)
        {
            _random = random;
            _pans = [.. Enumerable.Range(0, pans).Select(_ => new Main(setting, count: 4, random))];
            _lateSeconds = [.. _pans.Select(_ => Miss())];
            foreach (Main pan in _pans) pan.Play();
        }

        public bool Finishes()
        {
            while (_pans.All(static pan => pan.IsPlaying || pan.IsDone) && !_pans.All(static pan => pan.IsDone))
            {
                _busySeconds -= Stage.FixedSeconds;
                for (int i = 0; i < _pans.Length; i++) Watch(i);
            }
            return _pans.All(static pan => pan.IsDone);
        }

        private void Watch(int i)
        {
            Main pan = _pans[i];
            pan.Advance(Stage.FixedSeconds);
            if (_busySeconds > 0 || !pan.IsSliding || pan.X > pan.FirstTarget.MidPos - _lateSeconds[i] * pan.Speed) return;

            pan.Drop();
            _lateSeconds[i] = Miss();
            _busySeconds = SecondsForOtherHand;
        }

        /// <summary>Timing error in seconds: mostly small, rarely large.</summary>
        private float Miss() => Enumerable.Range(0, 4).Sum(_ => _random.Range(-0.1f, 0.1f));
    }
}
