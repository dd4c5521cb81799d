/**
 * How many milliseconds ago something was noted. What was noted at a time that now lies ahead counts for nothing, as if it had
 * been endlessly long ago: the date was wrong then.
 */
export const sinceNoted = (at: number, now: number) => (at > now ? Infinity : now - at);
