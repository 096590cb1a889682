using rules;

namespace environment;

/// <summary>Finds places by their names in a sentence from a content file.</summary>
public static class SaidPlaces
{
    extension(Said said)
    {
        public SceneData Place(int part) => SceneData.Named(said[part], said.Names);
    }
}
