/** Puts values in the place of their names in braces. What a user typed stands as typed, also "$&" or "{name}". */
export const fill = (text: string, values: Readonly<Record<string, string>>) =>
  text.replace(/\{(\w+)\}/g, (braced, name: string) => (Object.hasOwn(values, name) ? values[name] : braced));
