/**
 * What the rules of a game think out on the script thread: puzzles of each kind with their first hints, or the first moves of each rival.
 * `lap` times it. It is carried over as text, so it can use nothing from here.
 */
export const thinkOut = (game, { conclude }, lap) => {
  const rules = Object.values(game).find((one) => one?.kinds || one?.mind);
  if (!rules) throw new Error('Its game.ts has no rules');
  const timed = (name, make) => {
    let result;
    lap(name, () => {
      result = make();
      if (typeof result?.next === 'function') result = conclude(result);
    });
    return result;
  };
  for (const kind of rules.kinds ?? []) {
    for (const n of [0, 1, 5]) {
      const start = timed(`${kind} ${n}`, () => rules.make(kind, n, '2027-01-01'));
      if (rules.hints) timed(`${kind} ${n}, hint`, () => rules.hints([rules.begin(start)]));
    }
  }
  if (!rules.mind) return;
  const moves = [];
  for (let table = rules.begin(0); moves.length < 9 && rules.turnOf(table) !== undefined; table = rules.after(table, moves.at(-1))) {
    const who = ['dog', 'cat', 'owl'][moves.length % 3];
    moves.push(timed(`${who}, move ${moves.length + 1}`, () => rules.mind(who, { moves, first: 0, table }, Math.random)));
  }
};
