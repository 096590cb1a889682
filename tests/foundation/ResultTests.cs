/*
 * Checks how results of an operation are printed and converted, for types with and without a value
 * or a status code.
 */
namespace tovarine.util.tests;

public sealed class ResultTests
{
    /// <summary>
    /// The texts are exact, down to trailing spaces and line breaks. A missing message or value
    /// leaves its place empty, and a failed request without a code prints 0.
    /// </summary>
    public static TheoryData<object, string> Texts => new()
    {
        { Result.Success(), "Is Success : True, " },
        { Result.Fail("no network"), "Is Success : False, no network" },
        { RequestResult.Success(200), "Is Success : [200]True, " },
        { RequestResult.Fail("no network"), "Is Success : [0]False, no network" },
        { ValueResult.Success("rice"), "Success :rice" },
        { ValueResult.Fail<string>("no file"), "Fail : no file" },
        { ValueRequestResult.Success("rice", 200), "Is Success : [200]True,  \n\nrice" },
        { ValueRequestResult.Fail<string>("gone", 404), "Is Success : [404]False, gone \n\n" },
    };

    /// <summary>
    /// The result arrives as an `object`, so `ToString` must be an override; a method that only
    /// hides it would not be called.
    /// </summary>
    [Theory]
    [MemberData(nameof(Texts))]
    public void Result_is_printed_with_its_status_and_message(object result, string expected) => Assert.Equal(expected, result.ToString());

    [Fact]
    public void Result_with_a_value_converts_to_one_without()
    {
        RequestResult request = ValueRequestResult.Fail<string>("gone", 404);
        Result file = ValueResult.Success("rice");

        Assert.True(request.IsFail);
        Assert.Equal(("gone", 404), (request.message, request.code));
        // The conversion drops `rice`, and what remains equals a plain success.
        Assert.Equal(Result.Success(), file);
    }
}
