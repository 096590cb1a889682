using rules;

namespace environment;

/// <summary>Places in a sentence of an author.</summary>
public static class SaidPlaces
{
    extension(Said said)
    {
        public SceneData Place(int part) => SceneData.Named(said[part], said.Names);
    }
}
