import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'Tray with sixty loose beads',
  touch: [
    [206, 660],
    [80, 600],
    [330, 520],
    [80, 440],
    [330, 360],
  ],
  after: /A chain of \d+ beads/,
};
