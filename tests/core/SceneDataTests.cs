/*
 * Checks what is derived from the doors of places when they are loaded: the gates in front of them
 * and the distances between places. `LoadPlaces` writes three places into the folder of the test
 * stage and loads them as a `ContentStore`, so the expected numbers depend on nothing but its
 * JSON.
 */
using System.Numerics;
using environment;
using localization;

namespace core.tests;

public sealed class SceneDataTests : IDisposable
{
    // A gate is where a person stands before the door: 24 drawing units below it.
    private static readonly Vector2 s_doorToHouse = new(100, 50), s_gateToHouse = s_doorToHouse - new Vector2(0, 24);

    private readonly TestStage _testStage = new();

    public void Dispose() => _testStage.Dispose();

    [Fact]
    public async Task Gate_to_a_place_is_in_front_of_its_door()
    {
        ContentStore content = await LoadPlaces();

        Vector2 gate = content.Get<SceneData>("Lane").gatesDic[content.Get<SceneData>("House")];

        // The door at (100, 50) gives a gate at (100, 26), which is then converted from drawing
        // units.
        Assert.Equal(s_gateToHouse / WorldDrawable.DrawingUnits, gate);
    }

    [Fact]
    public async Task Distance_between_places_is_the_sum_of_the_steps_through_their_doors()
    {
        ContentStore content = await LoadPlaces();
        SceneData house = content.Get<SceneData>("House");

        Assert.Equal(0, house.costDic[house]);
        Assert.Equal(1, house.costDic[content.Get<SceneData>("Lane")]);
        // No door joins the two directly: 1 step to the lane, the value for a door without
        // "steps", and 3 to the square.
        Assert.Equal(4, house.costDic[content.Get<SceneData>("Square")]);
    }

    private async Task<ContentStore> LoadPlaces()
    {
        File.WriteAllText(Path.Combine(Directory.CreateDirectory(Path.Combine(_testStage.Folder, "places")).FullName, "places.json"), """
            [
              {
                "name": "Lane", "id": 1, "placeName": "Gang | Lane",
                "doors": [{ "to": "House", "at": [100, 50], "leads": "Up" }, { "to": "Square", "steps": 3 }],
              },
              { "name": "House", "id": 2, "placeName": "Rumah | House", "doors": [{ "to": "Lane" }] },
              { "name": "Square", "id": 3, "placeName": "Alun-Alun | Square", "doors": [{ "to": "Lane", "steps": 3 }] },
            ]
            """);
        // The kind's name has to match the folder written above. The parser handles texts such as
        // "Gang | Lane".
        ContentStore content =
            new ContentStore(_testStage.Folder, _testStage.Stage.Log).Kind<SceneData>("places").Value(BilingualText.Parse);
        Assert.Empty(await content.Load());
        return content;
    }
}
