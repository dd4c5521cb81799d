/** A number as text, with one decimal if it needs it: 4, 5.5. */
export const short = (value: number) => String(Math.round(value * 10) / 10);
