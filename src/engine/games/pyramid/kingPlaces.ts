/** The picture of the open chamber, in its own measure, and where the king's head is: a card's hundredth is `size` of it. */
export const KING_ROOM = { width: 240, height: 290, head: { x: 70, y: 74, size: 1 } };

/** Who sits there: whose eyes he has, his colours, and what he kept by him for four thousand years. */
export const KINGS = [
  { look: 10, cloth: '#F0C758', stripe: '#2B6F86', collar: '#C2503A', wall: '#2F7F8C', holds: 'fan' },
  { look: 7, cloth: '#F3E3B8', stripe: '#B5452F', collar: '#2B8F96', wall: '#7A3E5C', holds: 'cat' },
  { look: 4, cloth: '#E9B9A2', stripe: '#5E4A86', collar: '#E0A83A', wall: '#3E5E9A', holds: 'lotus' },
  { look: 1, cloth: '#9FCBB8', stripe: '#2E5E4C', collar: '#D9743A', wall: '#B0763A', holds: 'fish' },
  { look: 5, cloth: '#F0C758', stripe: '#3A3238', collar: '#4F9A6E', wall: '#A2402E', holds: 'harp' },
] as const;
