/** So many of a thing, in words that fit: "1 sit", "2 sits". */
export const counted = (n: number, one: string, many = `${one}s`) => `${n} ${n === 1 ? one : many}`;
