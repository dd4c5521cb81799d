/** The pictures by their number, with what each sends along on the train. Their painters stand in `pictures`. */
export const SCENE_NAMES = ['Sun', 'Windmill', 'Lighthouse', 'Big wheel', 'Daisy', 'Duck pond', 'Kitchen clock', 'Planets'] as const;
export const LOADS = [
  'The sun sends oranges.',
  'The miller sends flour.',
  'The keeper sends driftwood.',
  'The big wheel sends balloons.',
  'The meadow sends daisies.',
  'The pond sends a duck.',
  'The kitchen sends an alarm clock.',
  'The stars send a slice of moon.',
] as const;

/** Once all eight wagons are full, each picture takes one of them off the train. */
export const TAKES = [
  'The sun takes',
  'The miller takes',
  'The keeper takes',
  'The big wheel takes',
  'The meadow takes',
  'The pond takes',
  'The kitchen takes',
  'The stars take',
] as const;
export const GOODS = ['oranges', 'flour', 'driftwood', 'balloons', 'daisies', 'duck', 'alarm clock', 'slice of moon'] as const;

/** Some drivers jump to wherever the rails go on. These wait until they meet. */
export const WAITS: readonly number[] = [1, 5];
/** Here it is dark, and a piece is only seen well as the light passes its place in the picture. */
export const DARK: readonly number[] = [2, 7];
/** The postcard lies on its face: the rails tell where all belongs, and a tap turns it over for a look. */
export const BLIND: readonly number[] = [3, 6];
