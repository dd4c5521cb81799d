import { COLUMNS, ROWS } from './places';

/** What bees lie down in, twelve each. All have a gap, or are narrow: no number could look into a closed one. */
const PICTURES = [
  { name: 'a heart', rows: ['.x.x.', 'x.x.x', 'x...x', 'x...x', '.x.x.', '..x..'] },
  { name: 'a smile', rows: ['.x..x.', '.x..x.', '.x..x.', '......', 'x....x', '.xxxx.'] },
  { name: 'a moon', rows: ['..xx', '.xx.', 'xx..', 'xx..', '.xx.', '..xx'] },
  { name: 'a moon', rows: ['xx..', '.xx.', '..xx', '..xx', '.xx.', 'xx..'] },
  { name: 'a note', rows: ['.xxxx', '.x..x', '.x..x', 'xx.xx'] },
  { name: 'a mushroom', rows: ['.xxx.', 'x...x', 'xxxxx', '..x..', '..x..'] },
];

/** Each picture in each place where it fits. */
export const LAID = PICTURES.flatMap(({ name, rows }) => {
  const places: { name: string; bees: readonly number[] }[] = [];
  for (let down = 0; down + rows.length <= ROWS; down++)
    for (let right = 0; right + rows[0].length <= COLUMNS; right++)
      places.push({
        name,
        bees: rows.flatMap((row, y) => [...row].flatMap((is, x) => (is === 'x' ? [(down + y) * COLUMNS + right + x] : []))),
      });
  return places;
});

/** What so many bees are a picture of. */
export const pictureOf = (bees: readonly number[]) =>
  LAID.find((laid) => laid.bees.length === bees.length && laid.bees.every((bee) => bees.includes(bee)))?.name;
