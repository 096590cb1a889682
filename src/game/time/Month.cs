/*
 * Counts months from 0, as day-of-year arithmetic needs: 1 Mar is 30 * 2 + 1 = 61.
 */
namespace time;

public enum Month { Jan, Feb, Mar, Apr, Mei, Jun, Jul, Aug, Sep, Oct, Nov, Des }
