import { parseColor, WHITE } from '@/kit/numbers/colour';
import { clamp } from '@/kit/numbers/random';

/** The colours of the seven, from the biggest to the lump of sugar. A clean leap of all changes the taste. */
export const TASTES = [
  { name: 'fruit salad', colours: ['#F9557F', '#FFB84F', '#F7705F', '#B98CF5', '#A9D15C', '#FF94BE', '#FFF1DC'] },
  { name: 'raspberry', colours: ['#EE3F77', '#F55F92', '#F97FA8', '#FA9ABA', '#FBB4CB', '#FCCBDB', '#FFE9EF'] },
  { name: 'honey and lemon', colours: ['#F39A2B', '#F7AE3A', '#FAC24B', '#FBD35F', '#FCE27C', '#FDEDA0', '#FFF8D8'] },
  { name: 'blueberry', colours: ['#6672E8', '#7A83EF', '#8F95F3', '#A5A8F6', '#BBBCF9', '#D0D0FB', '#EEEEFF'] },
  { name: 'peach', colours: ['#FF7F5C', '#FF9670', '#FFAB86', '#FFBE9C', '#FFCFB3', '#FFDFCA', '#FFF0E4'] },
  { name: 'green apple', colours: ['#7DB73C', '#92C54B', '#A7D15E', '#BADB75', '#CCE58F', '#DDEEAC', '#F2F9D8'] },
  { name: 'elderberry', colours: ['#A24BC4', '#B264D0', '#C17EDB', '#CF97E5', '#DCB0EE', '#E8C9F5', '#F7E8FC'] },
  { name: 'sunset', colours: ['#D8487F', '#EC5F6D', '#F87C5C', '#FC9B52', '#FDB956', '#FDD470', '#FFEFC0'] },
];

/** Lit skin, and the depth of the body, which light has to cross. */
export type Matter = { skin: readonly number[]; deep: readonly number[] };

const MATTERS: readonly (readonly Matter[])[] = TASTES.map(({ colours }) =>
  colours.map((colour) => {
    const skin = (parseColor(colour) ?? WHITE).map((channel) => channel / 255);
    return { skin, deep: skin.map((channel) => 0.88 * channel ** 2.1) };
  }),
);

export function tasteAt(taste: number) {
  'worklet';
  return ((taste % MATTERS.length) + MATTERS.length) % MATTERS.length;
}

/** The new taste rises from the floor. */
export function matterOf(taste: number, rank: number, seconds: number): Matter {
  'worklet';
  const now = MATTERS[tasteAt(taste)][rank];
  const t = clamp(1.6 * seconds - 0.2 * rank, 0, 1);
  if (t === 1) return now;
  const before = MATTERS[tasteAt(taste - 1)][rank];
  const between = (from: readonly number[], to: readonly number[]) => from.map((channel, i) => channel + (to[i] - channel) * t);
  return { skin: between(before.skin, now.skin), deep: between(before.deep, now.deep) };
}
