import { fill, type Ink, inside, line, oval, shape } from '@/kit/canvas/brush';
import { ball, clay, type Scene } from '../../shared/outdoors/scenery';
import type { Creature } from './visitors';

/** An eye that looks at you. */
function eye({ canvas, tone }: Scene, x: number, y: number, r: number, iris: Ink) {
  canvas.drawOval(oval(x, y, r), fill(tone(iris)));
  canvas.drawOval(oval(x, y + 0.04 * r, 0.62 * r, 0.78 * r), fill(tone('#1F2230')));
  canvas.drawOval(oval(x - 0.3 * r, y - 0.36 * r, 0.3 * r), fill('#FFFFFF', 0.95));
}

const GREY = '#A3A9B8';
const STRIPE = '#6A7085';

/** The grey cat, who would like to come in. */
export const CAT: Creature = {
  body(scene) {
    const { canvas, tone } = scene;
    const tail = shape('M26 -4 C52 -4 64 -20 60 -40 C58 -50 46 -48 48 -39 C50 -26 42 -17 24 -18Z');
    clay(scene, tail, GREY);
    inside(canvas, tail, () => canvas.drawPath(shape('M41 -20 l7 15 M47 -26 l14 8 M46 -36 l16 -1'), line(tone(STRIPE), 4, 0.8)));
    const coat = shape('M-25 -72 C-36 -50 -40 -20 -33 -4 Q-30 0 -20 0 H24 Q34 0 35 -8 C39 -26 34 -52 24 -72Z');
    clay(scene, coat, GREY);
    inside(canvas, coat, () => {
      canvas.drawPath(
        shape('M-40 -40 q12 4 17 0 M-40 -27 q12 5 18 1 M40 -42 q-12 4 -17 0 M40 -28 q-12 5 -18 1'),
        line(tone(STRIPE), 4.5, 0.65),
      );
      clay(scene, shape('M-13 -74 C-18 -46 -11 -32 0 -30 C11 -32 18 -46 13 -74Z'), '#F2F3F6', 0.5);
    });
    clay(scene, shape('M4 -34 C3 -18 4 -8 3 -4 Q4 1 12 1 Q21 1 21 -5 C21 -16 22 -26 20 -36Z'), '#AEB4C2');
    ball(scene, 12, -4, 8.5, '#F4F5F8', 0.6);
    canvas.drawPath(shape('M9 -2 v4 M14.5 -2 v4'), line(tone(STRIPE), 1.2, 0.6));
  },
  head(scene) {
    const { canvas, tone } = scene;
    for (const side of [-1, 1]) {
      clay(scene, shape(`M${side * 12} -108 Q${side * 25} -130 ${side * 31} -128 Q${side * 37} -112 ${side * 33} -94Z`), GREY);
      clay(scene, shape(`M${side * 19} -109 Q${side * 26} -121 ${side * 29} -120 Q${side * 32} -110 ${side * 30} -99Z`), '#EFA9AE', 0.6);
    }
    const face = shape('M0 -116 C24 -116 36 -102 37 -88 C38 -71 22 -62 0 -62 C-22 -62 -38 -71 -37 -88 C-36 -102 -24 -116 0 -116Z');
    clay(scene, face, GREY);
    inside(canvas, face, () => {
      canvas.drawPath(
        shape('M0 -118 v14 M-9 -118 l2 12 M9 -118 l-2 12 M-40 -88 l10 1 M-40 -79 l11 -2 M40 -88 l-10 1 M40 -79 l-11 -2'),
        line(tone(STRIPE), 4, 0.8),
      );
      for (const side of [-1, 1]) ball(scene, side * 8, -73, 11, '#F4F5F8', 0.35);
    });
    for (const side of [-1, 1]) eye(scene, side * 16, -91, 7.6, '#A9CF62');
    clay(scene, shape('M-5 -81 H5 Q4 -75 0 -75 Q-4 -75 -5 -81Z'), '#EE8F98');
    canvas.drawPath(shape('M0 -75 v3 q-1 5 -7 4 M0 -72 q1 5 7 4'), line(tone('#4A4C60'), 1.6));
    canvas.drawPath(shape('M-17 -76 l-27 -5 M-17 -72 l-27 2 M17 -76 l27 -5 M17 -72 l27 2'), line('#FFFFFF', 0.9, 0.85));
  },
  arm(scene) {
    // A paw against the glass.
    clay(
      scene,
      shape('M-30 -36 C-42 -44 -54 -56 -62 -72 C-61 -82 -50 -83 -46 -76 C-38 -64 -28 -58 -16 -54 C-16 -42 -22 -36 -30 -36Z'),
      '#AEB4C2',
    );
    ball(scene, -56, -77, 10.5, '#F4F5F8', 0.6);
    for (const [x, y, r] of [
      [-56, -74, 3.8],
      [-62.5, -79, 2],
      [-58, -83, 2],
      [-52, -82, 2],
    ])
      scene.canvas.drawOval(oval(x, y, r), fill(scene.tone('#EE9AA2')));
  },
  neck: [0, -70],
  shoulder: [-22, -46],
  wave: -13,
  often: 1.5,
  tilt: 6,
  comes: 'climbs',
};

const BROWN = '#B57C4C';

/** The brown dog. */
export const DOG: Creature = {
  body(scene) {
    clay(scene, shape('M-28 -74 C-40 -50 -44 -20 -38 0 H38 C44 -20 40 -50 28 -74Z'), BROWN);
    clay(scene, shape('M-16 -78 C-22 -48 -14 -26 0 -24 C14 -26 22 -48 16 -78Z'), '#F6E3CA', 0.6);
    for (const side of [-1, 1]) {
      clay(
        scene,
        shape(`M${side * 4} -38 L${side * 5} -4 Q${side * 6} 1 ${side * 15} 1 Q${side * 24} 1 ${side * 23} -5 L${side * 22} -40Z`),
        '#C08A5A',
      );
      ball(scene, side * 14, -4, 9.5, '#F6E3CA', 0.6);
    }
    clay(scene, shape('M-24 -71 Q0 -58 24 -71 L25 -63 Q0 -49 -25 -63Z'), '#D9574A');
    ball(scene, 0, -54, 5, '#FFD25E');
  },
  head(scene) {
    const { canvas, tone } = scene;
    clay(scene, shape('M0 -124 C24 -124 34 -108 34 -94 C34 -74 20 -62 0 -62 C-20 -62 -34 -74 -34 -94 C-34 -108 -24 -124 0 -124Z'), BROWN);
    clay(
      scene,
      shape('M0 -122 C6 -108 6 -98 16 -86 C22 -70 10 -62 0 -62 C-10 -62 -22 -70 -16 -86 C-6 -98 -6 -108 0 -122Z'),
      '#F6E3CA',
      0.5,
    );
    for (const side of [-1, 1]) {
      clay(
        scene,
        shape(
          `M${side * 20} -120 C${side * 42} -122 ${side * 50} -98 ${side * 44} -76 C${side * 40} -66 ${side * 28} -70 ${side * 29} -84 C${side * 30} -98 ${side * 28} -108 ${side * 20} -120Z`,
        ),
        '#8E5C38',
      );
      eye(scene, side * 15, -96, 5.8, '#5A3A28');
      canvas.drawPath(shape(`M${side * 9} -107 q${side * 6} -5 ${side * 12} -1`), line(tone('#7A4C2E'), 3, 0.7));
    }
    clay(scene, shape('M-6 -72 H6 L7 -60 Q6 -52 0 -52 Q-6 -52 -7 -60Z'), '#F08F98');
    clay(scene, shape('M-9 -87 Q0 -92 9 -87 Q8 -78 0 -77 Q-8 -78 -9 -87Z'), '#33303A');
    canvas.drawOval(oval(-3, -86, 2.4, 1.3), fill('#FFFFFF', 0.7));
    canvas.drawPath(shape('M0 -77 v4 q-4 7 -13 3 M0 -73 q4 7 13 3'), line(tone('#4A3430'), 1.9));
  },
  arm(scene) {
    clay(scene, shape('M24 -14 C44 -18 58 -38 60 -60 C61 -70 71 -68 71 -58 C70 -30 54 -6 28 -2Z'), BROWN);
    ball(scene, 66, -61, 6, '#F6E3CA', 0.6);
  },
  neck: [0, -68],
  shoulder: [28, -10],
  wave: 22,
  often: 3.4,
  tilt: 9,
  behind: true,
  comes: 'climbs',
};

export const OWL: Creature = {
  body(scene) {
    const { canvas, tone } = scene;
    clay(scene, shape('M0 -78 C30 -78 36 -44 30 -20 Q24 -3 0 -3 Q-24 -3 -30 -20 C-36 -44 -30 -78 0 -78Z'), '#A98260');
    clay(scene, shape('M0 -66 C18 -64 22 -42 18 -24 Q12 -8 0 -8 Q-12 -8 -18 -24 C-22 -42 -18 -64 0 -66Z'), '#F5E4C8', 0.6);
    for (let row = 0; row < 4; row++)
      for (let n = 0; n < 3 - (row % 2); n++) {
        const x = (n - (row % 2 ? 0.5 : 1)) * 11;
        canvas.drawPath(shape(`M${x - 3.5} ${-50 + 10 * row} q3.5 6 7 0`), line(tone('#A98260'), 2));
      }
    for (const x of [-9, 9]) for (const dx of [-4, 0, 4]) clay(scene, shape(`M${x + dx - 2} -6 h4 v6 q-2 3 -4 0Z`), '#F2B04A');
    clay(scene, shape('M26 -66 C40 -50 38 -24 24 -12 C20 -30 20 -48 26 -66Z'), '#8C6848');
  },
  head(scene) {
    for (const side of [-1, 1]) clay(scene, shape(`M${side * 8} -112 L${side * 31} -124 L${side * 33} -94Z`), '#8C6848');
    clay(
      scene,
      shape('M0 -116 C28 -116 38 -100 36 -86 C33 -68 18 -62 0 -62 C-18 -62 -33 -68 -36 -86 C-38 -100 -28 -116 0 -116Z'),
      '#B08A66',
    );
    for (const side of [-1, 1]) {
      ball(scene, side * 15, -89, 16.5, '#F8EBD2', 0.45);
      eye(scene, side * 14, -89, 9.5, '#FFC23E');
    }
    clay(scene, shape('M-5 -83 Q0 -88 5 -83 L0 -70Z'), '#F2A03E');
  },
  arm: (scene) => clay(scene, shape('M-26 -66 C-40 -50 -38 -24 -24 -12 C-20 -30 -20 -48 -26 -66Z'), '#8C6848'),
  neck: [0, -74],
  shoulder: [-26, -64],
  wave: 26,
  often: 1.6,
  tilt: 24,
  comes: 'flies',
};

const RED = '#CF7440';

export const SQUIRREL: Creature = {
  body(scene) {
    clay(scene, shape('M-4 -62 C-26 -54 -30 -20 -18 -3 H20 C32 -18 26 -52 8 -62Z'), RED);
    clay(scene, shape('M-8 -60 C-20 -46 -18 -20 -8 -8 C2 -14 6 -40 2 -60Z'), '#FBEBD6', 0.6);
    clay(scene, shape('M-24 1 Q-26 -8 -14 -8 H10 Q20 -8 20 1Z'), '#B9622F');
    // It holds a hazelnut.
    ball(scene, -19, -39, 8, '#B98450');
    clay(scene, shape('M-27 -42 Q-19 -52 -11 -42 Q-19 -38 -27 -42Z'), '#8A5A34');
    clay(scene, shape('M4 -48 Q-8 -46 -16 -35 Q-12 -30 -7 -32 Q2 -34 9 -40Z'), '#DE8450');
  },
  head(scene) {
    const { canvas, tone } = scene;
    for (const x of [-4, 11]) clay(scene, shape(`M${x - 5} -92 Q${x} -114 ${x + 5} -113 Q${x + 9} -100 ${x + 7} -88Z`), '#B9622F');
    clay(scene, shape('M4 -96 C20 -96 24 -82 20 -70 C14 -58 -6 -56 -18 -63 C-30 -68 -30 -74 -22 -78 C-14 -90 -8 -96 4 -96Z'), RED);
    clay(scene, shape('M-27 -71 C-24 -62 -6 -57 6 -62 C0 -70 -12 -74 -24 -74Z'), '#FBEBD6', 0.5);
    eye(scene, -4, -80, 5, '#3A2A26');
    canvas.drawOval(oval(-27, -73, 3, 2.4), fill(tone('#4A3430')));
    canvas.drawPath(shape('M-18 -68 l-16 -2 M-18 -66 l-15 3'), line('#FFFFFF', 0.8, 0.8));
  },
  arm(scene) {
    clay(scene, shape('M14 -4 C44 0 60 -22 52 -52 C48 -70 58 -80 68 -74 C64 -98 34 -104 26 -80 C20 -58 34 -34 12 -18Z'), '#E08A50');
    clay(scene, shape('M22 -9 C44 -8 52 -26 46 -50 C42 -70 50 -84 60 -84 C46 -94 34 -86 34 -72 C34 -52 44 -26 22 -9Z'), '#F3B27C', 0.5);
  },
  neck: [2, -64],
  shoulder: [16, -10],
  wave: 9,
  often: 2.2,
  tilt: 9,
  behind: true,
  comes: 'walks',
};
