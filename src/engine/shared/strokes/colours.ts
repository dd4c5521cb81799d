/** Twelve colours that go together, light to deep and round the wheel. Works keep their places in this list. */
export const COLOURS = [
  { name: 'Peony', colour: '#D6569B' },
  { name: 'Coral', colour: '#F2785C' },
  { name: 'Apricot', colour: '#F6AE66' },
  { name: 'Honey', colour: '#F3CB5E' },
  { name: 'Pistachio', colour: '#A9C97B' },
  { name: 'Fern', colour: '#4F9A78' },
  { name: 'Lagoon', colour: '#4FB3BF' },
  { name: 'Cornflower', colour: '#6F95E0' },
  { name: 'Night', colour: '#454C8C' },
  { name: 'Lilac', colour: '#A98BDB' },
  { name: 'Cocoa', colour: '#94604F' },
  { name: 'Cream', colour: '#FBF1E2' },
] as const;
