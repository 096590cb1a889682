/*
 * Tests the cooking minigame by its rules and by statistics. Rules are checked on a single pan,
 * driven in small time steps until it stops playing. Difficulty is measured with SimulatedCook,
 * which advances one or more pans together and drops ingredients with a random timing error. The
 * share of cooks who finish all dishes has to lie in a given range, and the qualities of dishes
 * are counted in a similar way.
 */
using flows;
using item;

namespace minigame.tests;

public sealed class CookingTests : IDisposable
{
    private readonly TestStage _testStage = new();

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    /// <summary>A simulated player with imprecise timing cooks a thousand dishes of each kind.</summary>
    [Theory]
    [InlineData(1, 1, 0.99, 1)]
    [InlineData(2, 1, 0.9, 0.99)]
    [InlineData(3, 2, 0.7, 0.85)]
    public async Task First_dishes_are_easy_and_two_pans_are_harder(int tier, int pans, double minSuccessRate, double maxSuccessRate)
    {
        await _testStage.Stage.Content.AddKinds().Load();
        CookingData.Setting setting = _testStage.Stage.Content.Get<CookingData>("Cooking").SettingFor(tier);

        // Each attempt gets a new cook with new pans, so no attempt affects the next. With 990
        // successes the rate is 0.99.
        int done = Enumerable.Range(0, 1000).Count(_ => new SimulatedCook(setting, pans, _testStage.Stage.Random).CooksAllDishes());

        Assert.InRange(done / 1000.0, minSuccessRate, maxSuccessRate);
    }

    [Theory]
    [InlineData(0, 15, 10)]
    [InlineData(5, 0, 35)]
    public async Task Higher_cooking_level_gives_better_dishes(int level, int normalPercent, int superiorPercent)
    {
        await _testStage.Stage.Content.AddKinds().Load();
        CalculateQuality odds = _testStage.Stage.Content.Get<CookingData>("Cooking").calculateQuality;
        ItemQuality[] ingredients = [ItemQuality.Biasa, ItemQuality.Bagus, ItemQuality.Superior];

        ItemQuality[] dishes = [.. Enumerable.Range(0, 2000).Select(_ => odds.GetQuality(ingredients, level, _testStage.Stage.Random))];

        // Of 2000 dishes, 20 are one percent, so dividing by 20 gives percentages. An expected 15
        // percent means 300 dishes, and the tolerance of 3 points allows 240 to 360.
        Assert.Equal(normalPercent, dishes.Count(static dish => dish == ItemQuality.Biasa) / 20.0, tolerance: 3);
        Assert.Equal(superiorPercent, dishes.Count(static dish => dish == ItemQuality.Superior) / 20.0, tolerance: 3);
    }

    [Fact]
    public void Each_ingredient_comes_once_with_its_own_target_zones()
    {
        var pan = new Main(new CookingData.Setting(), count: 4, _testStage.Stage.Random);
        List<int> judgedIndices = [];
        List<MainTarget> zones = [];
        // The index is read while the judgement is reported, when it still belongs to the judged
        // ingredient.
        pan.Judged += _ => judgedIndices.Add(pan.CurrentIndex);
        pan.Play();
        while (pan.IsPlaying)
        {
            pan.Advance(0.02f);
            // X falls as time passes, so the ingredient is dropped in the first step that reaches
            // the middle of the perfect zone.
            if (pan.X > pan.PerfectZone.MidPos) continue;

            // The great zones adjoin the perfect zone on both sides, without a gap or an overlap.
            Assert.Equal((pan.LeftGreatZone.MaxPos, pan.RightGreatZone.MinPos), (pan.PerfectZone.MinPos, pan.PerfectZone.MaxPos));
            zones.Add(pan.PerfectZone);
            pan.Drop();
            pan.Drop(); // a second drop is ignored
        }

        Assert.True(pan.IsDone);
        // Sorted, because the ingredients may come in any order; each index has to occur once.
        Assert.Equal([0, 1, 2, 3], judgedIndices.Order());
        Assert.Equal(4, zones.Distinct().Count());
    }

    [Fact]
    public void Lenient_pan_repeats_the_first_missed_ingredient_once()
    {
        var pan = new Main(new CookingData.Setting(), count: 4, _testStage.Stage.Random) { IsLenient = true };
        List<(int Item, Grade Grade)> judgements = [];
        pan.Judged += grade => judgements.Add((pan.CurrentIndex, grade));
        pan.Play();
        while (pan.IsPlaying) pan.Advance(0.02f); // without any input

        // The first ingredient is missed, forgiven and repeated; missing it again ends the game
        // before any other is judged. Its index is taken from the result, as the order isn't
        // fixed.
        Assert.Equal([(judgements[0].Item, Grade.Forgiven), (judgements[0].Item, Grade.Fail)], judgements);
    }

    /// <summary>
    /// Both zones have a size of 50, so at a distance of 50 they share only an edge, and at 49 they
    /// overlap by 1.
    /// </summary>
    [Theory]
    [InlineData(-50, false)] // the edges only touch
    [InlineData(-49, true)]
    public void Ingredient_hits_a_target_zone_only_if_they_overlap(float x, bool isCaught) =>
        Assert.Equal(isCaught, new MainTarget(x, 50).Overlaps(new MainTarget(0, 50)));

    /// <summary>A simulated player, who drops too early or too late and serves only one pan at a time.</summary>
    private sealed class SimulatedCook
    {
        /// <summary>
        /// After a drop the cook can't serve any pan for this long, which is what makes a second
        /// pan harder.
        /// </summary>
        private const float SecondsBetweenPans = 0.3f;

        private readonly RandomSource _random;
        private readonly Main[] _pans;
        /// <summary>
        /// The timing error for the next drop of each pan, at the same index as the pan. A negative
        /// one means too early.
        /// </summary>
        private readonly float[] _delaySeconds;
        private float _busySeconds;

        public SimulatedCook(CookingData.Setting setting, int pans, RandomSource random)
        {
            _random = random;
            _pans = [.. Enumerable.Range(0, pans).Select(_ => new Main(setting, count: 4, random))];
            _delaySeconds = [.. _pans.Select(_ => RandomDelay())];
            foreach (Main pan in _pans) pan.Play();
        }

        public bool CooksAllDishes()
        {
            // Ends as soon as one pan has stopped without being done, which is a failure, or when
            // all are done.
            while (_pans.All(static pan => pan.IsPlaying || pan.IsDone) && !_pans.All(static pan => pan.IsDone))
            {
                _busySeconds -= Stage.FixedSeconds;
                // Pans are served in order: if two are ready in the same step, the later one has
                // to wait.
                for (int i = 0; i < _pans.Length; i++) UpdatePan(i);
            }
            return _pans.All(static pan => pan.IsDone);
        }

        private void UpdatePan(int i)
        {
            Main pan = _pans[i];
            // The pan moves on even while the cook is busy with another.
            pan.Advance(Stage.FixedSeconds);
            // A delay turns into a distance by the speed: 0.1 s at a speed of 200 means dropping
            // 20 past the middle. A pan that became ready while the cook was busy still meets the
            // condition afterwards, and is served late.
            if (_busySeconds > 0 || !pan.IsSliding || pan.X > pan.PerfectZone.MidPos - _delaySeconds[i] * pan.Speed) return;

            pan.Drop();
            _delaySeconds[i] = RandomDelay();
            _busySeconds = SecondsBetweenPans;
        }

        /// <summary>Timing error in seconds: mostly small, rarely large.</summary>
        private float RandomDelay() => Enumerable.Range(0, 4).Sum(_ => _random.Range(-0.1f, 0.1f));
    }
}
