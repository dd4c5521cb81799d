/** Two reds and two blacks, in the order of `SUITS`: suits that share a colour still differ a little, and always in shape. */
export const INKS = ['#C93236', '#20263A', '#DB5522', '#1F4630'];

/** Each suit one unit high, around the origin. */
const SHAPES = [
  'M 0 .47 C -.16 .3 -.52 .08 -.52 -.2 C -.52 -.38 -.39 -.47 -.26 -.47 C -.14 -.47 -.05 -.41 0 -.3 C .05 -.41 .14 -.47 .26 -.47 C .39 -.47 .52 -.38 .52 -.2 C .52 .08 .16 .3 0 .47 Z',
  'M 0 -.52 C .1 -.32 .48 -.1 .48 .15 C .48 .29 .37 .36 .26 .36 C .18 .36 .1 .32 .06 .25 C .07 .36 .11 .44 .19 .5 L -.19 .5 C -.11 .44 -.07 .36 -.06 .25 C -.1 .32 -.18 .36 -.26 .36 C -.37 .36 -.48 .29 -.48 .15 C -.48 -.1 -.1 -.32 0 -.52 Z',
  'M 0 -.54 C .1 -.34 .26 -.13 .42 0 C .26 .13 .1 .34 0 .54 C -.1 .34 -.26 .13 -.42 0 C -.26 -.13 -.1 -.34 0 -.54 Z',
  'M 0 -.51 C .14 -.51 .24 -.4 .24 -.27 C .24 -.19 .2 -.12 .14 -.07 C .18 -.1 .23 -.11 .28 -.11 C .41 -.11 .51 -.01 .51 .12 C .51 .25 .41 .35 .28 .35 C .18 .35 .1 .3 .05 .22 C .06 .35 .1 .44 .18 .5 L -.18 .5 C -.1 .44 -.06 .35 -.05 .22 C -.1 .3 -.18 .35 -.28 .35 C -.41 .35 -.51 .25 -.51 .12 C -.51 -.01 -.41 -.11 -.28 -.11 C -.23 -.11 -.18 -.1 -.14 -.07 C -.2 -.12 -.24 -.19 -.24 -.27 C -.24 -.4 -.14 -.51 0 -.51 Z',
].map((text) => text.split(' '));

/** The outline of a suit around a point, turned by some degrees, as the text of a path. */
export function suitAt(suit: number, x: number, y: number, size: number, turn = 0) {
  const [sin, cos] = [Math.sin((turn * Math.PI) / 180) * size, Math.cos((turn * Math.PI) / 180) * size];
  const words = SHAPES[suit];
  let text = '';
  for (let i = 0; i < words.length; i++) {
    if (/[A-Z]/.test(words[i])) text += words[i];
    else {
      const [u, v] = [Number(words[i]), Number(words[++i])];
      text += `${(x + u * cos - v * sin).toFixed(2)} ${(y + u * sin + v * cos).toFixed(2)} `;
    }
  }
  return text;
}
