/** How the phone is pulled, in units of gravity: lying on a table 0, 0, 1. */
export type Pull = { x: number; y: number; z: number };

export type Motion = {
  /** Reports every so many milliseconds; returns the way to stop. A phone without the sensor reports nothing. */
  onMotion(listener: (pull: Pull) => void, everyMs: number): () => void;
};
