/** @jest-environment-options {"timeZone": "America/New_York"} */

// The same expectations, an ocean away: days begin at another moment, and the clocks change on other Sundays.
import './plan.test';
