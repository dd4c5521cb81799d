/** Who or what is new in a garden: each asks for another way to mow. */
export type Kind = 'hedgehog' | 'hen' | 'rope' | 'clocks' | 'chick' | 'sheep';
export type Shape = 'long' | 'round';

const KINDS: readonly Kind[] = ['hedgehog', 'hen', 'rope', 'clocks', 'chick', 'sheep'];

export function kindOf(round: number): Kind {
  'worklet';
  return KINDS[round % KINDS.length];
}

export const shapeOf = (round: number): Shape => (kindOf(round) === 'rope' ? 'round' : 'long');
