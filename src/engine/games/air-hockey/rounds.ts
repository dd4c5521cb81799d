/** What each of them does that one can find out. The guide moves your mallet when no hand does. */
export type Habit = 'corner' | 'excited' | 'copies' | 'nods' | 'good' | 'guide';

/** By their pictures: feather, feelers, ears, nightcap, topknot. The first is you. */
export const SKINS: readonly (Habit | undefined)[] = [undefined, 'corner', 'excited', 'copies', 'nods', 'good'];

export type Table = {
  /** Who plays against you; the second of two stands in the field. */
  them: readonly number[];
  /** Who guards your goal. */
  mate?: number;
  posts?: boolean;
};

const EACH = SKINS.length - 1;
/** Every sixth match is two against two. */
const EVERY = EACH + 1;

/** Who plays in a match. Whom you have not beaten yet comes back before the others. */
export function tableOf({ round, beaten }: { round: number; beaten: readonly number[] }): Table {
  const lap = Math.floor(round / EVERY);
  const turn = round % EVERY;
  if (turn === EACH) {
    // Whom you beat first is on your side now.
    const mate = beaten[lap % Math.max(1, beaten.length)] ?? 1;
    const others = [5, 2, 3, 4, 1].filter((skin) => skin !== mate);
    return { them: [others[lap % others.length], others[(lap + 1) % others.length]], mate };
  }
  if (lap === 0) return { them: [turn + 1], posts: turn === 1 };
  const open = [1, 2, 3, 4, 5].filter((skin) => !beaten.includes(skin));
  const order = [...open, ...[1, 2, 3, 4, 5].filter((skin) => !open.includes(skin))];
  return { them: [order[turn]], posts: (turn + lap) % 2 === 1 };
}
