/** The phone's own record of health. */
export type Health = {
  /** Whether it is there and can be used. */
  ready(): Promise<boolean>;
  /** Asks to write mindful sessions; tells whether that is allowed. */
  askToWrite(): Promise<boolean>;
  writeSession(start: Date, end: Date): Promise<void>;
};
