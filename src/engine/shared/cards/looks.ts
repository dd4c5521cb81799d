/** Places in a court's face, in hundredths of the card's width, and its colours: what it needs to look about. */
export type Look = {
  eyes: readonly [leftX: number, rightX: number, y: number, radius: number];
  iris: string;
  skin: string;
  /** How far the upper lids hang when awake, from 0 to 1: it makes half of the character. */
  lids: number;
  mouth: readonly [x: number, y: number, width: number];
  /** In degrees: nobody sits quite straight. */
  lean: number;
};

/** Jack, queen and king of each suit. */
export const LOOKS: readonly Look[] = [
  // In love, and therefore up all night.
  { eyes: [40.6, 59.4, 70, 6.2], iris: '#5A3A20', skin: '#A86B45', lids: 0.3, mouth: [50.5, 89, 10], lean: -4 },
  // Wants to know everything.
  { eyes: [40, 60, 70, 6.6], iris: '#3F7F72', skin: '#F3C8AC', lids: 0.06, mouth: [50, 90, 9], lean: 4 },
  // Bakes at night and laughs at his own jokes.
  { eyes: [40.4, 59.6, 66, 6], iris: '#4A7B61', skin: '#EBB08E', lids: 0.12, mouth: [50, 93, 9], lean: 2 },
  // Says that he has been to sea.
  { eyes: [40.6, 59.4, 70, 6], iris: '#3F6F98', skin: '#D39A6C', lids: 0.18, mouth: [51, 91, 9], lean: 3.5 },
  // Has seen your next move, and says nothing.
  { eyes: [40.4, 59.6, 71, 6.2], iris: '#6A4E92', skin: '#EFD6C6', lids: 0.36, mouth: [50, 91, 8], lean: -2 },
  // Reads the stars, and is never in a hurry.
  { eyes: [41, 59, 67, 5.6], iris: '#6B4A2A', skin: '#7A4E36', lids: 0.28, mouth: [50, 92, 8], lean: 0.3 },
  // Knows a short cut.
  { eyes: [40.4, 59.6, 70, 6.5], iris: '#4A86A0', skin: '#F2C6A0', lids: 0.08, mouth: [50, 89, 12], lean: 4 },
  // Sings while she thinks.
  { eyes: [40.2, 59.8, 71, 6.4], iris: '#4A2C18', skin: '#8A5636', lids: 0.2, mouth: [50, 91, 11], lean: 3 },
  // Counts his stamps, not his money.
  { eyes: [40.6, 59.4, 66, 5.8], iris: '#7A5A2A', skin: '#DDA77C', lids: 0.22, mouth: [50, 94, 8], lean: 2 },
  // Will do it tomorrow.
  { eyes: [40.6, 59.4, 71, 6], iris: '#3A2A20', skin: '#EFC79C', lids: 0.44, mouth: [50, 90, 9], lean: -5 },
  // Lets everybody win at first.
  { eyes: [40, 60, 71, 6], iris: '#4A5A34', skin: '#C58E66', lids: 0.16, mouth: [50, 91, 10], lean: 2.5 },
  // Talks to his beans.
  { eyes: [40.6, 59.4, 66, 6], iris: '#5A6E2E', skin: '#C98B62', lids: 0.14, mouth: [50, 94, 9], lean: 2 },
];
