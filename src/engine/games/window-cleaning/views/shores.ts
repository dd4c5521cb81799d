/*
 * Paints scenes by the water, each on the Scene it is given and from far to near, so the order of
 * calls decides what covers what. Water is laid after the land behind it and before the boats and
 * banks in front. Some shapes share coordinates across separate calls, such as the sand and its
 * surf, and have to be moved together. The small helper at the end draws the windows of the
 * teahouse's tower.
 */
import { fill, line, shape } from '@/kit/canvas/brush';
import { boat, house, lighthouse, mountain } from '../../../shared/outdoors/buildings';
import { bush, GREEN, meadow, PETALS, palm, pine, tree } from '../../../shared/outdoors/plants';
import { ball, block, clay, cloud, hills, pairs, type Scene, sky, threes, VIEW, water } from '../../../shared/outdoors/scenery';

/** Windows by the water. */
export const SHORES = {
  lighthouse(scene: Scene) {
    sky(scene, 338);
    cloud(scene, 92, 150, 62);
    cloud(scene, 262, 92, 42);
    cloud(scene, 30, 262, 30);
    water(scene, 338, 470);
    hills(scene, 340, [5, 42, 1.2, 3, 90, 3.3], '#A5CBBE', '#7FB0B4');
    // A second sheet of water, laid over the lower part of the far land so that it seems to rise
    // from the sea.
    water(scene, 344, 480);
    boat(scene, 66, 388, 26, '#D9604E', '#FFE9B8');
    const cliff = shape('M180 470 C184 424 196 400 202 374 C214 356 240 354 262 355 C296 352 316 346 340 346 V480 H178Z');
    // Rock first, then the green cap over its upper part, whose wavy lower edge lets the rock show
    // beneath.
    clay(scene, cliff, '#C9AE94');
    clay(
      scene,
      shape(
        'M194 384 C196 356 232 350 258 352 C292 349 314 342 340 342 V378 C324 372 316 388 302 382 C288 374 276 394 258 383 C244 374 232 392 218 382 C208 376 200 390 194 384Z',
      ),
      '#8CBF62',
    );
    lighthouse(scene, 252, 358, 92);
    house(scene, 284, 356, 36, 20, { wall: '#FFF6E6', roof: '#C96A56', cols: 2, chimney: true });
    meadow(scene, hills(scene, 446, [11, 48, 2.4, 4, 21, 1], '#8FC15F', '#4E8C46'), GREEN, PETALS, 420);
  },

  cabin(scene: Scene) {
    sky(scene, 350);
    cloud(scene, 250, 122, 52);
    cloud(scene, 60, 74, 34);
    mountain(scene, 250, 360, 330, 190, '#8FA4C4');
    mountain(scene, 92, 362, 290, 236, '#7F96BA');
    hills(scene, 352, [9, 38, 0.4, 5, 17, 2], '#7FB08A', '#4F8570');
    for (const [x, y, size] of threes(18, 356, 24, 40, 352, 30, 62, 358, 22, 276, 354, 28, 300, 350, 34, 322, 356, 26, 252, 358, 20))
      pine(scene, x, y, size, '#4E8A72');
    water(scene, 364, 470, '#3B8CA6', '#9CD3DD');
    boat(scene, 214, 418, 40, '#C98048');
    meadow(scene, hills(scene, 456, [10, 60, 0.6, 3, 20, 1], '#93BF66', '#4F8A4A'), GREEN, PETALS, 320);
    pine(scene, 44, 500, 104, '#3F7F66');
    pine(scene, 308, 520, 122, '#3B7862');
    pine(scene, 264, 508, 64, '#468B6E');
  },

  canal(scene: Scene) {
    sky(scene, 322);
    cloud(scene, 96, 112, 50);
    cloud(scene, 284, 72, 34);
    // Left edge, width, height and colours. The third house ends at 154 and the fourth begins at
    // 236, which leaves the gap for the two trees.
    for (const [x, w, h, wall, roof] of [
      [-14, 58, 84, '#E9A98A', '#8F5560'],
      [46, 50, 104, '#F6DFA8', '#B9604C'],
      [98, 56, 78, '#9CC3C8', '#5C7C98'],
      [236, 54, 96, '#F2C7B8', '#A85A56'],
      [292, 56, 82, '#CFDDB4', '#7A8F62'],
    ] as const)
      house(scene, x, 368, w, h, { wall, roof, cols: 2, rows: 2 });
    tree(scene, 176, 368, 46, '#86B45E');
    tree(scene, 212, 368, 34, '#9CBF62');
    // The quay reaches from 364 to 378, over the foot of the houses at 368 and down to where the
    // water begins.
    clay(scene, block(-6, 364, 350, 14, 1), '#BFA890');
    water(scene, 378, 580, '#3F8F9C', '#9AD2CE');
    // The bridge, and its reflection closes the ring.
    clay(scene, shape('M116 398 Q176 324 238 398 L252 398 Q252 380 262 372 H92 Q102 380 102 398Z'), '#D7BB9A');
    // It starts and ends where the arch does, at 116 and 238 on height 398. The arch rises to 361
    // and this curve sinks to 434, nearly as far, so a change to one needs the same in the other.
    scene.canvas.drawPath(shape('M116 398 Q176 470 238 398Z'), fill(scene.tone('#2C6E80'), 0.28));
    for (let x = 98; x < 262; x += 13) clay(scene, block(x, 354, 4, 20, 2), '#E8D2B2', 0.6);
    // The rail follows the posts because it covers their tops: they start at 354 and it reaches
    // down to 356.
    clay(scene, block(92, 350, 172, 6, 3), '#E8D2B2');
    boat(scene, 72, 444, 78, '#4F7FA0');
    clay(scene, block(48, 412, 44, 18, 5), '#FFF1D6');
    for (const x of [54, 68, 80]) ball(scene, x, 421, 4, '#8CC3D4', 0.5);
    for (const [x, y, size] of threes(20, 556, 40, 318, 560, 50, 284, 566, 34)) bush(scene, x, y, size, '#78AE5A', '#F08FA6');
  },

  island(scene: Scene) {
    sky(scene, 330);
    cloud(scene, 238, 118, 56);
    cloud(scene, 60, 70, 36);
    cloud(scene, 116, 262, 26);
    water(scene, 330, 480, '#2FA6AE', '#8FDCE0');
    hills(scene, 334, [10, 30, 4, -4, 70, 1], '#8CC4A8', '#5FA59C');
    water(scene, 346, 500, '#37AEB0', '#9AE4E2');
    boat(scene, 216, 392, 44, '#FFF3DC', '#F08A6A');
    clay(scene, shape('M-6 470 C60 430 150 452 190 470 C240 492 300 470 342 452 V564 H-6Z'), '#F8E0B0');
    // The same curve as the upper edge of the sand, drawn again as a white line of surf. Both
    // paths must keep the same numbers.
    scene.canvas.drawPath(shape('M-6 470 C60 430 150 452 190 470 C240 492 300 470 342 452'), line(scene.tone('#FFFFFF'), 6, 0.75));
    palm(scene, 56, 500, 112, 1);
    palm(scene, 300, 512, 92, -1);
    for (const [x, y, size] of threes(18, 552, 40, 322, 556, 42)) bush(scene, x, y, size, '#58A468', '#F77F8E');
    for (const [x, y] of pairs(150, 520, 214, 534))
      clay(scene, shape(`M${x} ${y} l3 -8 l3 8 l8 0 l-6 5 l3 8 l-8 -5 l-8 5 l3 -8 l-6 -5Z`), '#F2905E');
  },

  teahouse(scene: Scene) {
    const { canvas, tone, rand } = scene;
    sky(scene, 350);
    cloud(scene, 84, 100, 44);
    mountain(scene, 214, 372, 320, 178, '#94A9CC', 0.36);
    hills(scene, 362, [10, 56, 0.4, 4, 22, 0], '#A9CBA0', '#7BAE8C');
    // Storeys are built from the bottom up, each narrower than the last. The lowest roof ends at
    // 350 and the next wall reaches down to 356, so it covers that flat top and no sky shows
    // between them.
    for (const [y, w] of pairs(392, 74, 354, 60, 318, 46)) {
      clay(scene, block(92 - 0.36 * w, y - 26, 0.72 * w, 28, 1), '#FFF1DC');
      lit(scene, 92, y - 20);
      clay(
        scene,
        shape(
          `M${92 - 0.72 * w} ${y - 22} Q${92 - 0.4 * w} ${y - 28} ${92 - 0.2 * w} ${y - 42} H${92 + 0.2 * w} Q${92 + 0.4 * w} ${y - 28} ${92 + 0.72 * w} ${y - 22} Q92 ${y - 16} ${92 - 0.72 * w} ${y - 22}Z`,
        ),
        '#C4604E',
      );
    }
    // Starts at 278, just inside the top roof, which ends at 276.
    canvas.drawLine(92, 278, 92, 258, line(tone('#FFD76E'), 3));
    hills(scene, 398, [8, 70, 2, 3, 26, 0], '#9CCB70', '#64A058');
    for (const [x, y, size] of threes(196, 416, 30, 228, 410, 38, 318, 414, 32, 20, 420, 34)) tree(scene, x, y, size, '#F4A9BE');
    water(scene, 436, 500, '#4A9CA8', '#A4DAD8');
    clay(scene, shape('M92 470 Q166 400 240 470 L230 474 Q166 422 102 474Z'), '#D0574A');
    for (const [x, y] of pairs(110, 452, 138, 436, 166, 430, 194, 436, 222, 452))
      clay(scene, block(x - 2, y - 22, 4, 24, 2), '#D0574A', 0.6);
    // Follows the posts, so the handrail crosses in front of them; their tops stand slightly above
    // it.
    canvas.drawPath(shape('M100 444 Q166 378 232 444'), line(tone('#D0574A'), 4));
    meadow(scene, hills(scene, 492, [6, 60, 1], '#8FC064', '#528F4C'), GREEN, ['#FFFFFF', '#F6B4C6'], 200);
    // A branch in blossom hangs in from above.
    canvas.drawPath(shape('M344 96 Q290 110 262 142 T196 172 M286 118 Q270 96 240 92 M262 142 Q262 168 244 190'), line(tone('#6E4C40'), 5));
    // Each blossom picks one of the three twigs with equal chance and a place t along it. With
    // side 0 and t = 0.5 it starts from (270, 134), then strays by up to 13 across and 12 up or
    // down. The ends repeat those of the branch path above, so the blossom stays behind if only
    // the branch is moved.
    for (let n = 0; n < 64; n++) {
      const [t, side] = [rand(), Math.floor(3 * rand())];
      const [x, y] = side === 0 ? [344 - 148 * t, 96 + 76 * t] : side === 1 ? [286 - 46 * t, 118 - 26 * t] : [262 - 18 * t, 142 + 48 * t];
      ball(scene, x + 26 * (rand() - 0.5), y + 24 * (rand() - 0.5), 4 + 4 * rand(), rand() < 0.3 ? '#FFFFFF' : '#F8B4C8', 0.4);
    }
    for (let n = 0; n < 12; n++) ball(scene, rand() * VIEW.width, 200 + 320 * rand(), 1.9, '#F8B4C8', 0.3);
  },
};

function lit({ canvas, tone, hour, lamp }: Scene, x: number, y: number) {
  // At dusk and at night the pane keeps its warm colour as it is, without tone; at other hours it
  // is toned like the rest. lamp is called at every hour.
  canvas.drawPath(block(x - 6, y, 12, 14, 2), fill(hour === 'night' || hour === 'dusk' ? '#FFD98C' : tone('#8C6A5A')));
  lamp(x, y + 6, 24);
}
