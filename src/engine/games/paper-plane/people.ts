export type Person = { coat: string; hair: string; skin: string; hat?: 'baker' | 'bun' | 'cap' };

/** Who lives behind the windows. After them the picture has the cat of the roofs. */
export const PEOPLE: readonly Person[] = [
  { coat: '#F4ECDD', hair: '#7A5138', skin: '#E8B796', hat: 'baker' },
  { coat: '#C8745A', hair: '#3B2A25', skin: '#B97F5C', hat: 'bun' },
  { coat: '#3A7593', hair: '#E9E2D4', skin: '#EDC3A5' },
  { coat: '#E2B45F', hair: '#5A3A28', skin: '#8F5F43', hat: 'cap' },
  { coat: '#6FAECB', hair: '#B5673C', skin: '#F0C9AE', hat: 'bun' },
  { coat: '#A9CFC0', hair: '#4A342A', skin: '#C9936F' },
  { coat: '#2C4A66', hair: '#2B2422', skin: '#E5B48F' },
  { coat: '#D9A9A0', hair: '#D8D3CA', skin: '#EFCBB2', hat: 'bun' },
  { coat: '#2F6E8D', hair: '#3B2A25', skin: '#7D5139', hat: 'cap' },
  { coat: '#8DB08A', hair: '#D9B56C', skin: '#F0C9AE' },
  { coat: '#E8D3B0', hair: '#6B4630', skin: '#D7A27E' },
  { coat: '#DE9256', hair: '#241D1C', skin: '#E9BC98', hat: 'bun' },
  { coat: '#6E9A6A', hair: '#C9C3B8', skin: '#B97F5C', hat: 'cap' },
  { coat: '#9C6B62', hair: '#EFEAE0', skin: '#E8B796', hat: 'bun' },
  { coat: '#C7A77C', hair: '#8A8781', skin: '#EDC3A5' },
];

/** The child who picks up what falls into the street. */
export const CHILD = 3;

/** One of them in the shipped picture, in pixels. */
export const PERSON = { width: 144, height: 190, detail: 100 };
