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
        Assert.Equal((Weekday.Mon, Month.Jan), (Weekday.Sun.NextWeekday(), Month.Des.NextMonth()));
        Assert.Throws<ArgumentOutOfRangeException>("current", () => ((Month)12).NextMonth());
        Assert.Throws<ArgumentOutOfRangeException>("current", () => ((Weekday)(-1)).NextWeekday());
    }

    [Fact]
    public void Date_comparison_ignores_the_year()
    {
        var fifth = new Date(5, Month.Mar, year: 2);
        var sixth = new Date(6, Month.Mar, year: 1);

        Assert.True(fifth.IsAtOrBefore(sixth) && sixth.IsAfter(fifth) && fifth.IsAtOrBefore(fifth));
        Assert.NotEqual(fifth, fifth with { year = 1 });
    }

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
    public void Times_compare_by_the_minute(string text, bool isBefore, bool isAtOrBefore)
    {
        Time now = Time.Parse(text);
        Assert.Equal(text, now.ToString());
        Assert.Equal((isBefore, isAtOrBefore), (now.IsBefore(Time._10AM), now.IsAtOrBefore(Time._10AM)));
        Assert.Equal((!isAtOrBefore, !isBefore), (now.IsAfter(Time._10AM), now.IsAtOrAfter(Time._10AM)));
    }

    [Theory]
    [InlineData("24:00")]
    [InlineData("7:30")]
    [InlineData("noon")]
    public void Invalid_time_in_content_is_reported(string text) =>
        Assert.Contains(text, Assert.Throws<FormatException>(() => Time.Parse(text)).Message);

    [Fact]
    public void Weekday_and_day_phase_convert_to_flags()
    {
        Assert.Equal(WeekdayFlags.Sun, Weekday.Sun.ToFlag());
        Assert.Throws<ArgumentOutOfRangeException>(() => ((Weekday)7).ToFlag());

        DayPhaseMask late = DayPhaseMask.Noon | DayPhaseMask.Evening;
        Assert.Equal([false, true, false, true, false], Enumerable.Range(0, 5).Select(phase => ((DayPhase)phase).IsIn(late)));
    }

    [Fact]
    public void Time_and_date_are_saved_as_plain_numbers()
    {
        Assert.Equal("""{"hour":9,"minutes":5}""", JsonSerializer.Serialize(new Time(9, 5)));
        Assert.Equal("""{"date":12,"month":11,"year":3}""", JsonSerializer.Serialize(new Date(12, Month.Des, 3)));
        Assert.Equal(new Time(9, 5), JsonSerializer.Deserialize<Time>("""{"minutes":5,"hour":9}"""));
    }
}
