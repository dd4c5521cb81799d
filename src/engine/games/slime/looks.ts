/** Seen from above: the sine and the cosine of how far we look down. */
export const LEAN = 0.74;

/** The picture of the plate, in points: its middle, and pixels for each point. */
export const PLATE = { width: 470, height: 440, x: 225, y: 196, detail: 1.6 };
/** How far one can creep on it, from its middle. */
export const FIELD = { x: 176, y: 148 };

/** The jar lies on its side. `x` and `y` are the middle of its mouth in its picture. */
export const JAR = { width: 232, height: 176, x: 148, y: 104, detail: 2.2, radius: 50 };
/** Where its mouth is on the plate, and the way out of it. */
export const MOUTH = { x: -54, y: -96, outX: 0.89, outY: 0.456 };

/** The lid turns from lying flat to standing before the mouth. */
export const LID = { size: 128, detail: 2, turns: 8, x: 106, y: -118 };

/** What was lost in there: each in a square so wide, and how wide that is shown. */
export const THING = { size: 44, detail: 4, shown: 56 };
