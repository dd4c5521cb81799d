import { type BouncyEvent, type Kept, ROOMS } from './room';

/** What a room is for, until its floor has been touched. */
export function beginningOf({ round, open, touched }: Kept) {
  if (open || touched) return undefined;
  switch (ROOMS[round % ROOMS.length]) {
    case 'plank':
      return 'Grab a handful, and toss it.';
    case 'drum':
      return 'The floor is a drum. Pull its skin down, and let go.';
    case 'stairs':
      return 'Put one ball on the top step, and listen.';
    case 'bath':
      return 'Hold one under water. Then let go.';
    case 'bells':
      return 'Drop one. The bars can be moved, too.';
    case 'lift':
      return 'The room hangs on a rope. Pull the floor down, hard.';
  }
}

const OPEN = {
  plank: 'All still. Pull the floor down, on the right.',
  drum: 'All still. Press the skin down, on the right.',
  stairs: 'All downstairs. Pull the floor down, on the right.',
  bath: 'All calm. Pull the ring.',
  bells: 'The last note. Pull the floor down, on the right.',
  lift: 'The door is open. Pull the floor down, on the right.',
};

/** She is there in each room that has a flap. */
const CAUGHT = {
  plank: 'The cat next door wanted that one.',
  drum: 'The cat has started a collection.',
  stairs: 'The cat waits at the foot of most stairs.',
  bath: '',
  bells: 'The cat has no ear for music. She has a paw.',
  lift: '',
};

export function lineFor(event: BouncyEvent, { round, storey }: Kept) {
  const room = ROOMS[round % ROOMS.length];
  switch (event.what) {
    case 'room':
      return beginningOf({ round: event.round, open: false } as Kept);
    case 'opens':
      return OPEN[room];
    case 'still':
      return room === 'lift' && storey > 0 ? 'The lift waits. Pull the floor down, hard.' : undefined;
    case 'caught':
      return CAUGHT[room];
    case 'brings':
      return 'The cat took the stairs. She brings one back.';
    case 'lands':
      return ['Ground floor. Everybody out.', 'All thirty at once. One more floor.', 'Two more floors.'][storey];
  }
}

/** For those who can't see it. */
export function labelFor({ round, open, storey, touched }: Kept) {
  const names = {
    plank: 'Room with balls, on a floor that tips',
    drum: 'Room with balls, on a drum',
    stairs: 'Room with balls, and stairs',
    bath: 'Bath with balls that swim',
    bells: 'Room with balls, and five bars that ring',
    lift: `Lift with balls, ${['on the ground', 'on the first floor', 'on the second floor', 'on the third floor'][storey]}`,
  };
  return `${names[ROOMS[round % ROOMS.length]]}. ${open ? 'The way on is open' : touched ? 'They are bouncing, or have been' : 'Nobody has touched them yet'}`;
}
