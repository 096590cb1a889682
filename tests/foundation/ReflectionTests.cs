using System.Reflection;

namespace tovarine.util.tests;

public sealed class ReflectionTests
{
    private static readonly Assembly[] s_assemblies = [typeof(Tool).Assembly];

    private interface ICarried;

    [Fact]
    public void Reflection_finds_subclasses_and_marked_types_and_methods()
    {
        List<Type> subclasses = [];
        ReflectionUtil.ForEachSubclass<Tool>(s_assemblies, (index, type) =>
        {
            Assert.Equal(type, s_assemblies[0].GetTypes()[index]);
            subclasses.Add(type);
        });
        Assert.Equal([typeof(Hoe), typeof(SilverHoe)], subclasses);
        Assert.Equal(subclasses, ReflectionUtil.GetSubclasses<Tool>());
        ReflectionUtil.ForEachSubclass<ICarried>(s_assemblies, type => Assert.Fail($"{type} only implements it"));

        Assert.Equal(subclasses, ReflectionUtil.GetTypesWithAttribute<MadeOfAttribute>()); // SilverHoe inherits the attribute
        (MethodInfo method, MadeOfAttribute attribute) = Assert.Single(ReflectionUtil.GetStaticMethodsWithAttribute<MadeOfAttribute>());
        Assert.Equal(("Sharpen", "stone"), (method.Name, attribute.Material));
    }

    [Theory]
    [InlineData(typeof(Tool), null, "_owner, Price")]
    [InlineData(typeof(Hoe), null, "_length, Price, _owner")]
    [InlineData(typeof(Hoe), typeof(Tool), "_length, Price")]
    [InlineData(typeof(SilverHoe), null, "Shine, Price, _length, _owner")]
    public void Private_fields_of_base_classes_come_last(Type type, Type? end, string fields) => Assert.Equal(fields, string.Join(", ",
        ReflectionUtil.GetAllFields(type, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, end)
            .Select(static field => field.Name)));

    [Fact]
    public void Interface_reference_is_null_if_its_object_has_another_type()
    {
        var hoe = new Hoe();
        Assert.Equal([hoe, null, null], [Get<ICarried>(new(hoe)), Get<ICarried>(new("hoe")), Get<ICarried>(default)]);
        Assert.Null(Get<Tool>(new(hoe))); // Tool isn't an interface
        Assert.Equal([hoe, null, null], [Convert<ICarried>(new(hoe)), Convert<ICarried>(new("hoe")), Convert<ICarried>(default)]);

        static T? Get<T>(SOInterface<T> reference) where T : class => reference.Get();
        static T? Convert<T>(InterfaceSO<T> reference) where T : class => reference;
    }

    [AttributeUsage(AttributeTargets.Class | AttributeTargets.Method)]
    private sealed class MadeOfAttribute(string material) : Attribute
    {
        public string Material => material;
    }

#pragma warning disable CS0414, CS0649, IDE0044, IDE0051, IDE0052, CA1823 // used only by reflection
    private class Tool
    {
        private int _owner = 1;
        public int Price;
    }

    [MadeOf("iron")]
    private class Hoe : Tool, ICarried
    {
        private int _length = 1;

        [MadeOf("stone")]
        private static void Sharpen() { }
    }

    private sealed class SilverHoe : Hoe
    {
        public int Shine;
    }
#pragma warning restore
}
