import { fill, type Ink, line, oval, shape } from '@/kit/canvas/brush';
import { ball, clay, type Scene } from '../../shared/outdoors/scenery';
import type { Creature } from './visitors';

type Plumage = {
  back: Ink;
  belly: Ink;
  wing: Ink;
  tip: Ink;
  head: Ink;
  beak: Ink;
  legs: Ink;
  size: number;
  kind?: 'gull' | 'parrot' | 'duck' | 'robin';
};

/** All birds are one, in other feathers. They look to the left. */
function bird({ back, belly, wing, tip, head, beak, legs, size, kind }: Plumage): Creature {
  const scaled = (draw: (scene: Scene) => void) => (scene: Scene) => {
    scene.canvas.save();
    scene.canvas.scale(size, size);
    draw(scene);
    scene.canvas.restore();
  };
  const long = kind === 'parrot' ? 34 : kind === 'gull' ? 8 : 0;
  return {
    body: scaled((scene) => {
      const { canvas, tone } = scene;
      for (const x of [-3, 7]) canvas.drawPath(shape(`M${x} -16 L${x - 1} -1 m-5 0 h9 m-5 0 l-2 2`), line(tone(legs), 2.2));
      clay(scene, shape(`M22 -40 Q44 -34 ${50 + long} ${-22 + 0.5 * long} L${44 + long} ${-15 + 0.6 * long} Q30 -20 14 -24Z`), tip);
      clay(scene, shape('M-23 -48 C-28 -20 -14 -11 4 -11 C22 -11 34 -22 38 -32 C26 -42 12 -56 -4 -62 C-16 -64 -22 -58 -23 -48Z'), back);
      clay(
        scene,
        shape('M-24 -50 C-30 -22 -14 -11 3 -11 C14 -11 21 -15 25 -19 C8 -20 -4 -34 -9 -56 C-16 -60 -22 -58 -24 -50Z'),
        belly,
        0.7,
      );
    }),
    head: scaled((scene) => {
      const { canvas, tone } = scene;
      if (kind === 'duck') {
        clay(scene, shape('M-24 -44 C-30 -60 -24 -74 -12 -76 C0 -74 2 -60 -4 -46Z'), head);
        clay(scene, shape('M-26 -50 Q-14 -44 -3 -50 L-3 -45 Q-14 -39 -26 -45Z'), '#FFFFFF', 0.5);
        ball(scene, -14, -76, 14, head);
        clay(scene, shape('M-25 -79 C-32 -77 -42 -76 -44 -71 C-42 -67 -32 -69 -24 -70Z'), beak);
      } else {
        const r = kind === 'parrot' ? 17 : 15.5;
        ball(scene, -13, -64, r, head, 0.9);
        if (kind === 'robin')
          clay(scene, shape('M-28 -62 C-27 -74 -12 -74 -9 -62 C-8 -50 -14 -40 -24 -42 C-28 -48 -29 -56 -28 -62Z'), belly, 0.7);
        if (kind === 'parrot') {
          clay(scene, shape('M-28 -70 C-40 -70 -40 -54 -34 -48 C-32 -54 -28 -56 -24 -57Z'), beak);
          clay(scene, shape('M-12 -80 q6 -12 18 -11 q-6 4 -7 13Z'), tip);
        } else {
          const reach = kind === 'gull' ? 19 : 11;
          clay(scene, shape(`M-27 -69 Q${-30 - 0.6 * reach} -67 ${-28 - reach} -61 Q${-30 - 0.4 * reach} -59 -26 -60Z`), beak);
        }
      }
      const [x, y] = kind === 'duck' ? [-18, -79] : [-19, -67];
      canvas.drawOval(oval(x, y, 3.1), fill(tone('#23252E')));
      canvas.drawOval(oval(x - 1, y - 1.2, 1.1), fill('#FFFFFF'));
      if (kind === 'gull') canvas.drawOval(oval(x + 4, y + 7, 3.4, 2.2), fill(tone('#F08F86'), 0.35));
    }),
    arm: scaled((scene) => {
      const { canvas, tone } = scene;
      clay(scene, shape('M-2 -52 C14 -56 30 -44 46 -26 C34 -20 16 -20 6 -28 C-3 -34 -8 -46 -2 -52Z'), wing);
      clay(scene, shape('M24 -39 C32 -37 40 -31 48 -24 C42 -21 34 -20 28 -20 C30 -26 29 -33 24 -39Z'), tip);
      canvas.drawPath(shape('M6 -32 q12 6 24 4 M4 -38 q12 7 26 5'), line(tone('#2A3050'), 1.1, 0.28));
    }),
    neck: [-10 * size, -50 * size],
    shoulder: [0, -50 * size],
    wave: -34,
    often: 2.6,
    tilt: 13,
    comes: 'flies',
  };
}

export const GULL = bird({
  back: '#C9D2DE',
  belly: '#FFFFFF',
  wing: '#AEBACB',
  tip: '#4A5266',
  head: '#FFFFFF',
  beak: '#FFC04A',
  legs: '#F0925A',
  size: 1.16,
  kind: 'gull',
});
export const ROBIN = bird({
  back: '#A98564',
  belly: '#F2793F',
  wing: '#94704F',
  tip: '#7A5A40',
  head: '#A98564',
  beak: '#5A4A44',
  legs: '#8A5F4A',
  size: 0.96,
  kind: 'robin',
});
export const SPARROW = bird({
  back: '#B98F68',
  belly: '#F3E4CC',
  wing: '#A0744E',
  tip: '#6E4E38',
  head: '#9A6A48',
  beak: '#5A4A44',
  legs: '#B97F66',
  size: 0.92,
});
export const PARROT = bird({
  back: '#3FAE72',
  belly: '#FFD24E',
  wing: '#2F94B8',
  tip: '#E2574A',
  head: '#46BC7C',
  beak: '#4A4550',
  legs: '#7A6A64',
  size: 1.08,
  kind: 'parrot',
});
export const DUCK = bird({
  back: '#B79C80',
  belly: '#F1E3D0',
  wing: '#9C8268',
  tip: '#3F6EA8',
  head: '#2F8A66',
  beak: '#FFC04A',
  legs: '#F0925A',
  size: 1.2,
  kind: 'duck',
});
