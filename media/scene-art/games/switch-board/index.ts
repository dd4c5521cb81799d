import type { SkCanvas } from '@shopify/react-native-skia';
import { placeGlows } from '@/engine/games/switch-board/glows';
import { type Look, newSheet, type Place, SMALL } from '@/engine/games/switch-board/sheet';
import { placeToys, TOY_DETAIL, TOY_NAMES } from '@/engine/games/switch-board/toys';
import { paintGlows } from './glows';
import { bar, blade, fuseOf, grip, knifePlate } from './knife';
import { type Part, paintBodies } from './march';
import { plateOf, SWITCHES } from './switches';
import { TOYS } from './toys';

const sheet = newSheet();
const { width, height } = placeGlows();
const toys = placeToys();

type Layers = readonly [parts: Part[], below?: Part[]];
const LOOKS: Record<Look, (share: number, n: number) => Layers> = {
  lever: (on) => [SWITCHES.lever(on), plateOf('lever', true)],
  rocker: (on) => [SWITCHES.rocker(on), plateOf('rocker', true)],
  slide: (on) => [SWITCHES.slide(on), plateOf('slide', true)],
  button: (on) => [SWITCHES.button(on), plateOf('button', true)],
  knob: (on) => [SWITCHES.knob(on), plateOf('knob', true)],
  plates: (_, n) => [plateOf(SMALL[n])],
  knifePlate: () => [knifePlate()],
  bar: () => [bar()],
  grip: (on) => [grip(on), bar()],
  blade: () => [blade()],
  fuse: () => [fuseOf()],
};

function paintLook(canvas: SkCanvas, name: Look, places: readonly Place[]) {
  places.forEach(({ x, y, width, height, detail }, n) => {
    canvas.save();
    canvas.translate(x, y);
    const [parts, below] = LOOKS[name](places.length > 1 ? n / (places.length - 1) : 0, n);
    paintBodies(canvas, { width: width / detail, height: height / detail, detail }, parts, below);
    canvas.restore();
  });
}

export const pictures = {
  /** Switches, their plates and the parts of the big one, in the light of the room. It takes some minutes. */
  'switch-board': {
    width: sheet.width,
    height: sheet.height,
    quality: 80,
    draw(canvas: SkCanvas) {
      for (const [name, places] of Object.entries(sheet.places)) paintLook(canvas, name as Look, places);
    },
  },
  /** What they switch. */
  'switch-toys': {
    width: toys.width,
    height: toys.height,
    quality: 80,
    draw(canvas: SkCanvas) {
      for (const name of TOY_NAMES) {
        const { x, y, width, height } = toys.places[name];
        canvas.save();
        canvas.translate(x, y);
        paintBodies(canvas, { width: width / TOY_DETAIL, height: height / TOY_DETAIL, detail: TOY_DETAIL }, TOYS[name]());
        canvas.restore();
      }
    },
  },
  /** Their light and their shadows, in white. */
  'switch-glows': { width, height, quality: 80, draw: paintGlows },
};
