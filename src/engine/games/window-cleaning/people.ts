import { fill, type Ink, line, oval, shape } from '@/kit/canvas/brush';
import { ball, block, clay } from '../../shared/outdoors/scenery';
import type { Creature } from './visitors';

type Person = {
  skin: Ink;
  hair: Ink;
  shirt: Ink;
  hat?: Ink;
  style: 'bun' | 'short' | 'curls' | 'long';
  wears?: 'apron' | 'cap' | 'straw';
  holds?: 'squeegee';
};

/** Somebody from the chest up, who stands outside and waves. */
function person({ skin, hair, shirt, hat, style, wears, holds }: Person): Creature {
  return {
    body(scene) {
      clay(scene, shape('M-46 6 C-48 -26 -36 -40 -14 -43 H14 C36 -40 48 -26 46 6Z'), shirt);
      clay(scene, block(-9, -56, 18, 20, 7), skin);
      if (wears === 'apron') {
        clay(scene, shape('M-24 6 V-24 Q0 -16 24 -24 V6Z'), '#FFF8EC', 0.6);
        scene.canvas.drawPath(shape('M-24 -24 L-15 -42 M24 -24 L15 -42'), line(scene.tone('#FFF8EC'), 5));
      } else clay(scene, shape('M-15 -43 L0 -28 L15 -43 L9 -46 Q0 -38 -9 -46Z'), '#FFF8EC', 0.5);
    },
    head(scene) {
      const { canvas, tone } = scene;
      if (style === 'long')
        clay(scene, shape('M0 -114 C32 -114 36 -84 33 -48 Q20 -40 0 -44 Q-20 -40 -33 -48 C-36 -84 -32 -114 0 -114Z'), hair);
      if (style === 'bun') ball(scene, 4, -117, 13, hair);
      if (style === 'curls')
        for (let n = 0; n < 11; n++) ball(scene, 29 * Math.cos(2.9 + 0.35 * n), -84 + 29 * Math.sin(2.9 + 0.35 * n), 10.5, hair);
      for (const side of [-1, 1]) ball(scene, side * 26, -76, 5.5, skin);
      clay(
        scene,
        shape('M0 -108 C20 -108 27 -94 27 -80 C27 -60 14 -50 0 -50 C-14 -50 -27 -60 -27 -80 C-27 -94 -20 -108 0 -108Z'),
        skin,
        0.8,
      );
      if (style === 'curls')
        for (const [x, y] of [
          [-17, -104],
          [-6, -109],
          [6, -109],
          [17, -104],
        ])
          ball(scene, x, y, 9.5, hair);
      else
        clay(
          scene,
          shape('M-28 -80 C-31 -104 -16 -114 2 -113 C22 -113 31 -100 28 -80 C24 -92 14 -98 4 -98 C-8 -97 -22 -94 -28 -80Z'),
          hair,
        );
      if (wears === 'cap') {
        clay(scene, shape('M-28 -94 C-28 -118 -12 -122 0 -122 C14 -122 28 -116 28 -94Z'), hat ?? shirt);
        clay(scene, shape('M-31 -95 Q0 -108 31 -95 Q30 -88 24 -89 Q0 -98 -24 -89 Q-30 -88 -31 -95Z'), '#33405E');
        ball(scene, 0, -106, 4, '#FFD25E');
      }
      if (wears === 'straw') {
        clay(scene, shape('M-20 -100 C-20 -126 20 -126 20 -100Z'), '#F3D48C');
        clay(scene, shape('M-46 -98 Q0 -114 46 -98 Q30 -88 0 -92 Q-30 -88 -46 -98Z'), '#F7DC9A');
        canvas.drawPath(shape('M-20 -103 Q0 -110 20 -103'), line(tone(hat ?? '#D9574A'), 5));
      }
      for (const side of [-1, 1]) {
        canvas.drawOval(oval(side * 10, -78, 2.9, 3.6), fill(tone('#2A2630')));
        canvas.drawOval(oval(side * 10 - 0.9, -79.4, 1), fill('#FFFFFF', 0.95));
        canvas.drawOval(oval(side * 17, -68, 5.4, 3.6), fill(tone('#EE7F78'), 0.36));
        canvas.drawPath(shape(`M${side * 6} -87 q${side * 4} -3 ${side * 8} 0`), line(tone(hair), 2, 0.8));
      }
      canvas.drawPath(shape('M-2 -74 q3 4 -1 5'), line(tone('#7A4434'), 1.5, 0.5));
      clay(scene, shape('M-10 -65 Q0 -62 10 -65 Q7 -54 0 -54 Q-7 -54 -10 -65Z'), '#B5443F', 0.4);
      canvas.drawPath(shape('M-8.5 -64 Q0 -61.5 8.5 -64 L7.5 -61 Q0 -59 -7.5 -61Z'), fill('#FFFFFF'));
    },
    arm(scene) {
      if (holds) {
        clay(scene, block(52, -136, 5, 42, 2), '#E8604C');
        clay(scene, block(34, -143, 42, 9, 4), '#E8604C');
      }
      clay(scene, shape('M26 -30 C34 -40 44 -50 46 -66 L61 -63 C61 -40 50 -14 38 -8 C28 -8 22 -18 26 -30Z'), shirt);
      clay(scene, shape('M47 -66 L48 -82 H59 L60 -64Z'), skin);
      for (const [x, turn] of [
        [46, -22],
        [51, -7],
        [56.5, 7],
        [61, 22],
      ]) {
        scene.canvas.save();
        scene.canvas.translate(x, -93);
        scene.canvas.rotate(turn, 0, 0);
        clay(scene, block(-2.9, -15, 5.8, 18, 2.9), skin, 0.6);
        scene.canvas.restore();
      }
      clay(scene, shape('M43 -84 C37 -90 35 -96 39 -98 C43 -98 46 -92 49 -89Z'), skin, 0.6);
      ball(scene, 53.5, -89, 10.5, skin, 0.8);
    },
    neck: [0, -50],
    shoulder: [34, -22],
    wave: 16,
    often: 1.7,
    tilt: 5,
    comes: 'walks',
    size: 1.28,
  };
}

export const NEIGHBOUR = person({ skin: '#E9B48C', hair: '#8A8FA0', shirt: '#7E9CCB', style: 'bun', wears: 'apron' });
export const GUARD = person({ skin: '#A9714C', hair: '#33282A', shirt: '#3F5E8C', hat: '#4A6A9C', style: 'short', wears: 'cap' });
export const GARDENER = person({ skin: '#F2C4A0', hair: '#C96F3E', shirt: '#6FA678', style: 'long', wears: 'straw' });
export const CLEANER = person({ skin: '#7F5238', hair: '#2C2226', shirt: '#F0A04A', style: 'curls', holds: 'squeegee' });
