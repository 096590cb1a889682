using System.Text.Json;
using actor;
using core;
using engine.tests;
using flows;
using pawn;
using player;

namespace outfit.tests;

/// <summary>The wardrobe of a new game, which holds only the outfit "Baju Pulang".</summary>
public sealed class CostumeSystemTests : IDisposable
{
    private readonly TestStage _testStage = new();

    public CostumeSystemTests()
    {
        Booting.Start(_testStage.Stage);
        _testStage.StepUntil(() => _testStage.CanUse("newGame"));
        SystemRegistry.Load();
    }

    private static CostumeSystem Wardrobe => SystemLocator.CostumeSystem;

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Fact]
    public void Outfit_is_owned_as_soon_as_all_its_costumes_are()
    {
        var addedOutfits = new List<string>();
        Wardrobe.OutfitAdded += outfit => addedOutfits.Add(outfit.name);

        foreach (string name in (string[])["Kemeja Kafe", "Celana Kain", "Sepatu Kanvas", "Sepatu Kanvas"])
        {
            Wardrobe.AddCostume(FindCostume(name));
        }
        Assert.Equal(["Seragam Kafe"], addedOutfits);

        Wardrobe.AddOutfit(FindOutfit("Baju Kebun"));
        Assert.Equal(["Seragam Kafe", "Baju Kebun", "Baju Kebun"], addedOutfits);
        Assert.Equal(["Baju Pulang", "Seragam Kafe", "Baju Kebun"], Wardrobe.OwnedOutfits.Select(outfit => outfit.name));
    }

    [Fact]
    public void Only_types_in_use_have_an_icon()
    {
        Assert.Equal(6, Enum.GetValues<CostumeType>().Select(static type => type.CostumeTypeIcon()).OfType<Picture>().Distinct().Count());
        Assert.Equal([null, null, null], [((CostumeType)9).CostumeTypeIcon(), ((StatType)9).StatIcon(), ((SkillType)9).SkillIcon()]);
    }

    [Fact]
    public void New_hair_style_replaces_the_old_one_among_owned_costumes()
    {
        Wardrobe.AddCostume(FindCostume("Pashmina"));

        Assert.Equal(["Pashmina"],
            Wardrobe.OwnedCostumes.Where(costume => costume.type == CostumeType.Hair).Select(costume => costume.name));
        Assert.Equal("Kuncir Kuda", Wardrobe.GetEquipped(CostumeType.Hair)?.name); // still worn until changed
    }

    [Theory]
    [InlineData("Baju Pulang", 125, "Fitness -1, Gardening 1")]
    [InlineData("Baju Kebun", 280, "Beauty -1, Gardening 7, Crafting 1")]
    [InlineData("Setelan Kantor", 650, "Beauty 1, Communication 2, Intelligence 7")]
    public void Bonuses_of_worn_clothes_add_up(string outfit, int coins, string bonus)
    {
        Wardrobe.Loadout.Equip(FindOutfit(outfit));
        Assert.Equal(coins, FindOutfit(outfit).Price.Money);

        IEnumerable<(string Name, int Points)> bonuses =
        [
            .. Enum.GetValues<StatType>().Select(stat => (stat.ToString(), Wardrobe.GetBonus(stat))),
            .. Enum.GetValues<SkillType>().Select(skill => (skill.ToString(), Wardrobe.GetBonus(skill))),
        ];
        Assert.Equal(bonus, string.Join(", ", bonuses.Where(entry => entry.Points != 0).Select(entry => $"{entry.Name} {entry.Points}")));
    }

    [Theory]
    [InlineData("""{"costumes":[11,41,61,43,2],"outfit":["Baju Pulang"],"Hair":2,"Dress":11,"Outer":-1,"Pants":43,"Sock":-1,"Shoes":-1}""", "2 11 43", "11 41 61 43 2")]
    [InlineData("""{"costumes":[999,53],"outfit":["Baju Angkasa"],"Hair":-1,"Dress":999,"Sock":53}""", "1 11 41 53 61", "1 11 41 61 53")] // old, or damaged
    [InlineData("{}", "1 11 41 61", "1 11 41 61")]
    public void Save_restores_owned_and_worn_clothes(string saved, string worn, string owned)
    {
        Wardrobe.Load(saved);

        Assert.Equal(worn, Ids(Wardrobe.Loadout.Equipped));
        Assert.Equal(owned, Ids(Wardrobe.OwnedCostumes));
        Assert.Equal(["Baju Pulang"], Wardrobe.OwnedOutfits.Select(outfit => outfit.name));
    }

    [Fact]
    public void Wardrobe_is_saved_by_costume_ids_and_outfit_names()
    {
        Wardrobe.Loadout.Unequip(CostumeType.Shoes);

        Assert.Equal(
            """{"costumes":[1,11,41,61],"outfit":["Baju Pulang"],"Hair":1,"Dress":11,"Outer":-1,"Pants":41,"Sock":-1,"Shoes":-1}""",
            JsonSerializer.Serialize(Wardrobe.Save()));
    }

    [Fact]
    public void Every_costume_is_drawn_on_the_layer_of_its_socket()
    {
        var layers = GLOBAL.PersonPictures.Table.Costumes.ToDictionary(costume => costume.Id, costume => costume.Worn);
        Assert.All(_testStage.Stage.Content.All<CostumeData>(), costume => Assert.Equal(costume.socket switch
        {
            CostumeSocket.Rambut => CostumeLayer.Hair,
            CostumeSocket.Baju => CostumeLayer.Top,
            CostumeSocket.Terusan => CostumeLayer.Dress,
            CostumeSocket.Celana => CostumeLayer.Trousers,
            CostumeSocket.Rok => CostumeLayer.Skirt,
            CostumeSocket.KaosKaki => CostumeLayer.Socks,
            CostumeSocket.Sepatu => CostumeLayer.Shoes,
            _ => CostumeLayer.Outer,
        }, layers[costume.id]));
    }

    [Fact]
    public void Pooled_body_takes_the_look_of_its_current_actor()
    {
        var identifier = new ActorIdentifier();
        var figure = new PersonFigure(GLOBAL.PersonPictures, "mama");
        SceneObject body = _testStage.Add("body");
        Component[] parts =
            [identifier, figure, new BodySpriteRender(figure, identifier), new CostumeRender(GLOBAL.PersonPictures, figure, identifier)];
        foreach (Component part in parts) body.Add(part);
        Assert.True(SystemLocator.ActorSystem.TryGetActor(21, out IActor? dinda));

        Assert.Equal("people/mama/world", BodyPictureName(body));
        identifier.Current = GLOBAL.Player;
        Assert.Equal("people/player/world-61-41-11-1", BodyPictureName(body));
        identifier.Current = null;
        Assert.Equal("people/player/world-61-41-11-1", BodyPictureName(body));
        identifier.Current = dinda;
        Assert.Equal("people/dinda/world", BodyPictureName(body));
    }

    [Fact]
    public void Player_portrait_changes_at_once_to_the_latest_requested_one()
    {
        const string WhiteDressPicture = "people/player/Malu-66-24-1";
        _testStage.Stage.Pictures.IsRendering = true;
        var portrait = new PlayerAvatarView();

        portrait.Draw(Expression.Senang);
        portrait.Draw(FindOutfit("Gaun Putih"), Expression.Malu);
        Assert.Equal((WhiteDressPicture, false), ShownPicture()); // not rendered yet

        _testStage.StepUntil(() => ShownPicture() == (WhiteDressPicture, true));
        portrait.Draw(Expression.Sedih);
        Assert.Equal((WhiteDressPicture, true), ShownPicture());
        _testStage.StepUntil(() => ShownPicture().Name != WhiteDressPicture);
        Assert.True(ShownPicture().IsDrawn);

        (string Name, bool IsDrawn) ShownPicture() => (portrait.Source!.Picture.Name, portrait.Source.Picture.HasPixels);
    }

    private static string BodyPictureName(SceneObject body) =>
        body.Children.Select(child => child.Get<Figure>()).OfType<Figure>().Single().Limbs[0].Pictures.Single().Name;
    private static string Ids(IEnumerable<CostumeData> costumes) => string.Join(' ', costumes.Select(costume => costume.id));
    private CostumeData FindCostume(string name) => _testStage.Stage.Content.Get<CostumeData>(name);
    private Outfit FindOutfit(string name) => _testStage.Stage.Content.Get<Outfit>(name);
}
