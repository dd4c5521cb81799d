/*
 * Paints town scenes in layers from far to near on the Scene it is given. Rows of houses, stones
 * and towers come from loops in which the row number sets size, height and shift, so depth follows
 * from a few formulas. Because later rows cover earlier ones, anything meant to stand between two
 * rows has to be drawn inside the loop.
 */
import { channels, fill, line, shape } from '@/kit/canvas/brush';
import { mix } from '@/kit/numbers/colour';
import { house, streetLamp } from '../../../shared/outdoors/buildings';
import { tree } from '../../../shared/outdoors/plants';
import { ball, block, clay, cloud, hills, pairs, type Scene, sky, VIEW } from '../../../shared/outdoors/scenery';

/** Windows in a town. */
export const TOWNS = {
  bakery(scene: Scene) {
    const { canvas, tone } = scene;
    sky(scene, 330);
    cloud(scene, 84, 86, 46);
    cloud(scene, 276, 136, 34);
    tree(scene, 20, 420, 74, '#79AC5C');
    house(scene, 6, 448, 92, 190, { wall: '#F2B98E', roof: '#B9604C', cols: 2, rows: 3, chimney: true });
    house(scene, 232, 448, 98, 214, { wall: '#A9CDBE', roof: '#5E7FA0', cols: 2, rows: 3, chimney: true });
    house(scene, 104, 450, 122, 166, { wall: '#FBE7B6', roof: '#C9735A', cols: 3, rows: 2 });
    // The flower shop under its awning.
    clay(scene, block(112, 396, 106, 54, 2), '#6E8F84');
    canvas.drawPath(block(118, 410, 64, 40, 2), fill(tone('#FFE7AE')));
    clay(scene, block(190, 408, 20, 42, 2), '#4F7266');
    scene.lamp(150, 428, 56);
    // Eight strips of 14.3 run from 108 to 222.4, a little past the shop front on either side,
    // which spans 112 to 218.
    for (let n = 0; n < 8; n++) clay(scene, shape(`M${108 + 14.3 * n} 392 h14.3 v16 q-7 9 -14.3 0Z`), n % 2 ? '#FFFDF6' : '#E2705E', 0.6);
    for (const [x, ink] of [
      [126, '#F08FA6'],
      [142, '#FFD25E'],
      [158, '#FFFFFF'],
      [174, '#B48AD0'],
    ] as const) {
      ball(scene, x, 434, 8, '#6FA650');
      for (const [dx, dy] of pairs(-4, -4, 3, -6, 5, 1, -2, 2)) ball(scene, x + dx, 434 + dy, 3, ink, 0.5);
      clay(scene, shape(`M${x - 6} 441 h12 l-2 10 h-8Z`), '#C9764E');
    }
    const road = tone('#CDBFAE');
    canvas.drawRect({ x: 0, y: 450, width: VIEW.width, height: 120 }, fill(road));
    // Stones grow towards the viewer: row 0 is 13 wide and 6 high, row 1 is 17 wide and 9.6 high.
    // Odd rows are shifted by about half a stone, so the joints do not line up.
    for (let row = 0; row < 8; row++) {
      const [y, high] = [451 + 2.2 * row * (row + 3), 8 + 3.6 * row];
      for (let x = -20 + (row % 2) * (7 + 2 * row); x < VIEW.width; x += 15 + 4.4 * row)
        clay(scene, block(x, y, 13 + 4 * row, high - 2, 3), mix([216, 202, 184], [184, 168, 158], scene.rand()), 0.35);
    }
    streetLamp(scene, 92, 484, 96);
  },

  roofs(scene: Scene) {
    sky(scene, 356);
    cloud(scene, 240, 120, 54);
    cloud(scene, 56, 66, 34);
    hills(scene, 330, [10, 60, 1, 4, 20, 0], '#A7C4BE', '#86A9B4');
    const walls = ['#F3D9B0', '#E9B99A', '#CFDCC6', '#F6E7C8', '#D8BFC8'] as const;
    const roofs = ['#C4705A', '#A85A56', '#CF8560', '#8F6C82', '#B9604C'] as const;
    for (let row = 0; row < 4; row++) {
      const size = 42 + 17 * row;
      // Each house starts 0.94 of its size after the last, so neighbours overlap slightly and
      // leave no gap.
      for (let n = 0, x = -22 - 9 * row; x < VIEW.width; n++, x += size * 0.94)
        house(scene, x, 396 + 55 * row, size, 36 + 18 * row, {
          wall: walls[(n + 2 * row) % 5],
          roof: roofs[(2 * n + row) % 5],
          cols: 2,
          rows: 1,
          chimney: (n + row) % 2 === 0,
        });
      // Drawn after the farthest row and before the next, so the clock tower rises behind the
      // nearer roofs. Its foot at 396 is level with the first row.
      if (row === 0) {
        clay(scene, block(148, 246, 30, 150, 2), '#F0DFC2');
        clay(scene, shape('M142 250 L163 176 L184 250Z'), '#6E93A0');
        ball(scene, 163, 174, 3.5, '#FFD76E');
        ball(scene, 163, 274, 9, '#FFFDF4', 0.5);
        scene.lamp(163, 274, 26);
        scene.canvas.drawPath(shape('M163 274 V268 M163 274 L168 277'), line(scene.tone('#4A4550'), 1.4));
      }
    }
  },

  tower(scene: Scene) {
    const { canvas, tone, rand } = scene;
    sky(scene, 420);
    cloud(scene, 96, 96, 54);
    cloud(scene, 286, 196, 38);
    const inks = ['#A9BFD2', '#E8CDB0', '#9CB7B4', '#D9A893', '#C7CFE0', '#F1DDB6'];
    for (let row = 0; row < 3; row++) {
      for (let x = -10 - 14 * row, n = 0; x < VIEW.width; n++) {
        const width = 34 + 8 * row + 14 * rand();
        const top = 250 + 58 * row + 96 * rand();
        // The share of pale blue falls from 0.42 in the farthest row to 0.02 in the nearest, which
        // gives the distance its haze.
        const ink = mix(channels(inks[(n + 2 * row) % 6]), [176, 204, 222], 0.42 - 0.2 * row);
        // At 600 high, each tower runs on far below the tops of those in front, so its foot never
        // shows between them.
        clay(scene, block(x, top, width, 600, 3), ink, 0.8);
        const [w, h] = [5 + row, 7 + 1.5 * row];
        for (let y = top + 10; y < 560; y += h + 7)
          for (let wx = x + 5; wx < x + width - w; wx += w + 5) {
            // By day and at dawn the test stops before rand, so no number is drawn. Moving rand to
            // the front would use one up for each window and change what the following towers get.
            const burns = scene.hour !== 'day' && scene.hour !== 'dawn' && rand() < 0.4;
            canvas.drawRect({ x: wx, y, width: w, height: h }, fill(burns ? '#FFD98C' : tone('#5C7F9C'), burns ? 0.95 : 0.5));
          }
        // A mast on the second tower of each row and on every third after it.
        if (n % 3 === 1) canvas.drawLine(x + width / 2, top, x + width / 2, top - 20, line(tone('#6A7488'), 2));
        x += width + 3;
      }
    }
    for (let x = 6; x < VIEW.width; x += 44) tree(scene, x, 566, 34 + 8 * rand(), rand() < 0.3 ? '#A8C060' : '#6FA650');
  },
};
