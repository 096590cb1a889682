using System.Text.Json;

namespace time.tests;

public sealed class CalendarTests
{
    [Theory]
    [InlineData(1, Month.Jan, 1, Weekday.Mon)]
    [InlineData(1, Month.Feb, 31, Weekday.Wed)]
    [InlineData(30, Month.Nov, 330, Weekday.Mon)]
    [InlineData(1, Month.Des, 331, Weekday.Tue)]
    [InlineData(30, Month.Des, 360, Weekday.Wed)]    // the next year starts on a Monday
    public void Day_number_and_weekday_are_the_same_in_every_year(int date, Month month, int number, Weekday weekday)
    {
        foreach (int year in (int[])[1, 2])
        {
            var day = new Date(date, month, year);
            Assert.Equal((number, weekday), (day.GetDayOfYear(), day.GetWeekday()));
        }
    }

    [Theory]
    [InlineData(29, Month.Jan, "30/Jan/1")]
    [InlineData(30, Month.Jan, "1/Feb/1")]
    [InlineData(30, Month.Des, "1/Jan/2")]
    public void Day_after_the_thirtieth_is_the_first_of_the_next_month(int date, Month month, string next) =>
        Assert.Equal(next, new Date(date, month, 1).NextDay().ToString());

    [Fact]
    public void Next_weekday_and_next_month_wrap_around()
    {
        Assert.Equal(Weekday.Mon, Weekday.Sun.NextWeekday());
        Assert.Equal(Month.Jan, Month.Des.NextMonth());
    }

    [Fact]
    public void Invalid_weekday_or_month_has_no_next_one()
    {
        Assert.Throws<ArgumentOutOfRangeException>("current", static () => ((Month)12).NextMonth());
        Assert.Throws<ArgumentOutOfRangeException>("current", static () => ((Weekday)(-1)).NextWeekday());
    }

    [Fact]
    public void Date_comparison_ignores_the_year()
    {
        var fifth = new Date(5, Month.Mar, year: 2);
        var sixth = new Date(6, Month.Mar, year: 1);

        Assert.True(sixth.IsAfter(fifth));
        Assert.True(fifth.IsAtOrBefore(sixth));
        Assert.True(fifth.IsAtOrBefore(fifth));
    }

    [Fact]
    public void Date_equality_includes_the_year() =>
        Assert.NotEqual(new Date(5, Month.Mar, year: 1), new Date(5, Month.Mar, year: 2));

    [Theory]
    [InlineData("00:00", DayPhase.Evening, DayPhase.Evening)]
    [InlineData("02:59", DayPhase.Evening, DayPhase.Evening)]
    [InlineData("03:00", DayPhase.Morning, DayPhase.Morning)]
    [InlineData("09:30", DayPhase.Morning, DayPhase.Noon)]
    [InlineData("10:00", DayPhase.Noon, DayPhase.Noon)]
    [InlineData("15:00", DayPhase.Afternoon, DayPhase.Afternoon)]
    [InlineData("19:00", DayPhase.Evening, DayPhase.Evening)]
    public void Noon_begins_earlier_for_DayTime_than_for_Phase(string now, DayPhase phase, DayPhase dayTime) =>
        Assert.Equal((phase, dayTime), (Time.Parse(now).Phase(), Time.Parse(now).DayTime()));

    [Theory]
    [InlineData("09:59", true, true)]
    [InlineData("10:00", false, true)]
    [InlineData("10:01", false, false)]
    public void Times_compare_by_the_minute(string text, bool isBeforeTen, bool isAtOrBeforeTen)
    {
        Time now = Time.Parse(text);

        Assert.Equal(isBeforeTen, now.IsBefore(Time._10AM));
        Assert.Equal(isAtOrBeforeTen, now.IsAtOrBefore(Time._10AM));
        Assert.Equal(!isAtOrBeforeTen, now.IsAfter(Time._10AM));
        Assert.Equal(!isBeforeTen, now.IsAtOrAfter(Time._10AM));
    }

    [Theory]
    [InlineData("24:00")]
    [InlineData("7:30")]
    [InlineData("noon")]
    public void Invalid_time_in_content_is_reported(string text) =>
        Assert.Contains(text, Assert.Throws<FormatException>(() => Time.Parse(text)).Message);

    [Fact]
    public void Weekday_converts_to_its_flag()
    {
        Assert.Equal(WeekdayFlags.Sun, Weekday.Sun.ToFlag());
        Assert.Throws<ArgumentOutOfRangeException>(static () => ((Weekday)7).ToFlag());
    }

    [Theory]
    [InlineData(DayPhase.Morning, false)]
    [InlineData(DayPhase.Noon, true)]
    [InlineData(DayPhase.Evening, true)]
    [InlineData((DayPhase)4, false)] // invalid
    public void Part_of_the_day_is_found_in_a_mask(DayPhase phase, bool isIn) =>
        Assert.Equal(isIn, phase.IsIn(DayPhaseMask.Noon | DayPhaseMask.Evening));

    [Fact]
    public void Time_and_date_are_saved_as_plain_numbers()
    {
        Assert.Equal("""{"hour":9,"minutes":5}""", JsonSerializer.Serialize(new Time(9, 5)));
        Assert.Equal("""{"date":12,"month":11,"year":3}""", JsonSerializer.Serialize(new Date(12, Month.Des, 3)));
    }
}
