import type { Mind } from './weigh';

/** Who may sit opposite: three who think for themselves, or somebody who shares the screen. */
export type Rival = 'dog' | 'cat' | 'owl';
export type Guest = Rival | 'friend';

/** The dog plays for joy, the cat plays well, the owl means it. */
export const MINDS: Record<Rival, Mind> = {
  dog: { weighs: 50, careless: 4, hasty: 0.2 },
  cat: { weighs: 2000, careless: 1, hasty: 0.04 },
  owl: { weighs: 30_000, careless: 0, hasty: 0 },
};

export const NAMES: Record<Guest, string> = { dog: 'Dog', cat: 'Cat', owl: 'Owl', friend: 'Friend' };

/** What each of them holds out after a game. */
export const handOf = (guest: Guest) => `the ${NAMES[guest].toLowerCase()}’s ${guest === 'owl' ? 'claw' : 'paw'}`;

/** Who sits in the chair, and how often you have won against them since they sat down. */
export type Seat = { guest: Guest; won: number };
export const FIRST_SEAT: Seat = { guest: 'dog', won: 0 };

const ENOUGH = 2;

const NEXT: Partial<Record<Guest, Guest>> = { dog: 'cat', cat: 'owl' };

/** Who might be asked over once it was too easy; after another win they come by themselves. */
export const nextFor = ({ guest, won }: Seat) => (won ? undefined : NEXT[guest]);

/** Who sits there after you have won: beat one twice, and the next takes the chair. */
export function afterWin({ guest, won }: Seat): Seat {
  const next = NEXT[guest];
  return next && won + 1 >= ENOUGH ? { guest: next, won: 0 } : { guest, won: won + 1 };
}

export const isSeat = (seat: Partial<Seat> | undefined): seat is Seat =>
  seat?.guest !== undefined && Object.hasOwn(NAMES, seat.guest) && Number.isInteger(seat.won);
