/**
 * A quick finger reports places far apart. Into so many parts its way has to be cut, so that none is longer than `most`:
 *
 *     const parts = partsOf(x - fromX, y - fromY, 8);
 *     for (let n = 1; n <= parts; n++) wipe(world, lerp(fromX, x, n / parts), lerp(fromY, y, n / parts));
 */
export function partsOf(dx: number, dy: number, most: number) {
  'worklet';
  return Math.max(1, Math.ceil(Math.sqrt(dx * dx + dy * dy) / most));
}
