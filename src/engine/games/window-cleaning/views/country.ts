/*
 * Paints country scenes on the canvas of the Scene it is given, from the sky forward, so whatever
 * is drawn later covers what lies behind it. The order of calls is therefore the depth of the
 * picture. hills both paints a ridge and returns its height as a function of x, which several
 * scenes keep to set houses, trees or animals on the slope. Lines drawn directly take their colour
 * through tone, while the shared helpers are given plain colours.
 */
import { fill, line, shape } from '@/kit/canvas/brush';
import { mix } from '@/kit/numbers/colour';
import { balloon, fence, house, mountain } from '../../../shared/outdoors/buildings';
import { bush, cactus, cypress, GREEN, meadow, PETALS, pine, tree } from '../../../shared/outdoors/plants';
import { ball, block, clay, cloud, ground, hills, pairs, type Scene, sky, threes, VIEW } from '../../../shared/outdoors/scenery';

/** Windows far out. */
export const COUNTRY = {
  train(scene: Scene) {
    const { canvas, tone } = scene;
    sky(scene, 344);
    cloud(scene, 226, 104, 56);
    cloud(scene, 66, 190, 34);
    hills(scene, 346, [16, 56, 2, 6, 23, 1], '#9CC0A8', '#6C9C96');
    hills(scene, 372, [12, 70, 4.4, 4, 30, 2], '#A6CB78', '#6EA25E');
    // A viaduct: each arch is a hole in the wall.
    let wall = 'M-8 360 V450 H342 V360Z';
    // Arches are 32 wide and start 44 apart, which leaves piers of 12: the first spans -14 to 18,
    // the next begins at 30. Each runs up its left side and down its right, the opposite way round
    // to the wall, and that is what cuts a hole under a nonzero winding fill.
    for (let x = -14; x < VIEW.width; x += 44) wall += ` M${x} 450 V396 Q${x} 378 ${x + 16} 378 Q${x + 32} 378 ${x + 32} 396 V450Z`;
    clay(scene, shape(wall), '#D8BC9A');
    clay(scene, block(-8, 355, 350, 9, 2), '#E6CFB0');
    // Painted after the viaduct, so that these nearer hills come in front of its foot.
    hills(scene, 424, [9, 54, 1.4, 5, 25, 0], '#97C266', '#5B9150');
    for (const [x, y, size] of threes(36, 436, 30, 70, 444, 24, 286, 428, 34, 318, 440, 26)) tree(scene, x, y, size);
    house(scene, 178, 444, 50, 30, { wall: '#FFF3DC', roof: '#C96A56', cols: 2, chimney: true, door: '#5E8F8A' });
    // The inner call paints the hills first and hands their ridge to meadow, which takes a
    // function of x rather than a number.
    meadow(scene, hills(scene, 470, [6, 60, 3, 3, 24, 1], '#86B658', '#4C8546'), GREEN, PETALS, 300);
    const post = line(tone('#6B5142'), 5);
    canvas.drawLine(282, 560, 282, 262, post);
    canvas.drawLine(258, 286, 306, 286, line(tone('#6B5142'), 4));
    for (const x of [262, 302]) ball(scene, x, 281, 3.4, '#DDE9EC');
    // Each wire meets the post at height 279, on the balls drawn around 281. T mirrors the control
    // point before it, so the wire passes x without a kink; the second number lowers the rest of
    // the wire by 8, which keeps the two apart.
    for (const [x, sag] of pairs(262, 0, 302, 8))
      canvas.drawPath(shape(`M-10 ${250 + sag} Q140 ${322 + sag} ${x} 279 T360 ${282 + sag}`), line(tone('#4A4550'), 1.1));
  },

  winter(scene: Scene) {
    const { canvas, rand } = scene;
    sky(scene, 360);
    cloud(scene, 90, 96, 46);
    cloud(scene, 262, 150, 36);
    mountain(scene, 240, 380, 360, 170, '#A9B9D6', 0.6);
    mountain(scene, 60, 380, 260, 130, '#B7C5DE', 0.7);
    hills(scene, 384, [10, 62, 1.6, 4, 26, 0], '#EAF2FA', '#BCD0E6');
    for (const [x, y, size] of threes(26, 398, 34, 58, 392, 42, 88, 400, 28, 300, 390, 40, 324, 396, 30))
      pine(scene, x, y, size, '#5C9484', true);
    house(scene, 176, 410, 62, 34, { wall: '#B9805A', roof: '#EEF5FC', cols: 2, door: '#8A4B3C', chimney: true });
    hills(scene, 440, [13, 70, 4, 4, 28, 0], '#F4F9FE', '#C2D5EA');
    pine(scene, 40, 520, 118, '#4A8676', true);
    // A snowman, with a scarf.
    ground(scene, 252, 522, 40, 8);
    // Stacked from the ground up, each ball overlapping the one below: the lowest reaches up to
    // 467 and the middle one down to 475, so no gap shows between them.
    for (const [y, r] of pairs(496, 29, 454, 21, 423, 15)) ball(scene, 250, y, r, '#F6FAFF', 0.55);
    clay(scene, shape('M232 436 Q250 446 268 436 L269 443 Q250 453 232 443Z M258 444 l9 26 l-10 2 l-5 -25Z'), '#D9574A');
    clay(scene, shape('M249 423 L232 427 L249 429Z'), '#F0913E');
    // The first two are the eyes at 418, the other three run down the front as buttons.
    for (const [x, y] of pairs(244, 418, 256, 418, 250, 452, 250, 464, 250, 488)) ball(scene, x, y, 1.9, '#39405A');
    clay(scene, shape('M236 412 H264 V408 H258 V390 H242 V408 H236Z'), '#4B5678');
    hills(scene, 528, [7, 60, 2], '#FFFFFF', '#D2E1F1');
    const flake = fill('#FFFFFF', 0.9);
    // Snow comes last, in front of the whole scene. Heights run from 60 to 540 and radii from 0.8
    // to 2.5.
    for (let n = 0; n < 70; n++) canvas.drawCircle(rand() * VIEW.width, 60 + rand() * 480, 0.8 + 1.7 * rand(), flake);
  },

  garden(scene: Scene) {
    sky(scene, 350);
    cloud(scene, 236, 104, 52);
    cloud(scene, 62, 160, 36);
    hills(scene, 352, [12, 64, 2.4, 4, 24, 0], '#A9CF92', '#79AE74');
    tree(scene, 60, 404, 84, '#86B95C');
    tree(scene, 292, 396, 66, '#74AA58');
    hills(scene, 396, [5, 80, 0], '#96C768', '#5E9A50');
    house(scene, 150, 414, 72, 44, { wall: '#CFE7E2', roof: '#7FB0A8', cols: 3, door: '#F2F8F4' });
    fence(scene, 446, 40, '#F3E9DA');
    // A constant function stands in for a ridge where the ground is level.
    meadow(scene, () => 446, GREEN, PETALS, 260);
    for (const [x, y, size, ink] of [
      [22, 520, 42, '#F0A0B4'],
      [96, 534, 38, '#FFE07A'],
      [314, 528, 46, '#B98FD4'],
    ] as const)
      bush(scene, x, y, size, '#6FA650', ink);
    for (const [x, y, size] of threes(226, 560, 146, 264, 560, 112, 190, 560, 96)) {
      const { canvas, tone } = scene;
      canvas.drawPath(shape(`M${x} ${y} Q${x - 6} ${y - 0.5 * size} ${x} ${y - size}`), line(tone('#5E9A48'), 4));
      // Only the horizontal offsets are multiplied by side, so one outline gives a left leaf and
      // its mirror image.
      for (const side of [-1, 1])
        clay(scene, shape(`M${x - 2} ${y - 0.4 * size} q${side * 10} -20 ${side * 30} -16 q${side * -8} 20 ${side * -30} 16Z`), '#77AF54');
      for (let leaf = 0; leaf < 16; leaf++) {
        canvas.save();
        canvas.translate(x, y - size);
        // Sixteen petals at 22.5 degrees close the full circle. The origin has been moved to the
        // flower's head, so the petals turn about it, and save and restore keep the turns from
        // adding up.
        canvas.rotate(22.5 * leaf, 0, 0);
        clay(scene, shape('M0 -8 Q6 -17 0 -25 Q-6 -17 0 -8Z'), leaf % 2 ? '#FFC93C' : '#F8B12E', 0.5);
        canvas.restore();
      }
      // The radius of 11 covers the inner tips of the petals, which start 8 from the centre, so
      // this has to follow them.
      ball(scene, x, y - size, 11, '#8A5630');
    }
  },

  farm(scene: Scene) {
    const { canvas, tone } = scene;
    sky(scene, 348);
    cloud(scene, 80, 108, 54);
    cloud(scene, 272, 168, 34);
    hills(scene, 346, [12, 70, 0.5, 4, 26, 0], '#B5CF8C', '#86B070');
    const field = hills(scene, 376, [9, 90, 3.8], '#F0CE74', '#D59F4C');
    // Furrows fan out towards the viewer: 17.6 apart on the ridge and 48 apart at 470. For n = 0,
    // x is -60, so the line runs from 34.5 at the top to -170 at the bottom. The upper end asks
    // field for its height at that same x, or it would leave the slope.
    for (let n = 0; n < 15; n++) {
      const x = -60 + 32 * n;
      canvas.drawPath(
        shape(`M${150 + (x - 150) * 0.55} ${field(150 + (x - 150) * 0.55) + 2} L${x * 1.5 - 80} 470`),
        line(tone('#B97F38'), 2, 0.4),
      );
    }
    clay(scene, block(288, 296, 26, 104, 12), '#DDE3E6');
    ball(scene, 301, 304, 13, '#C2CDD4');
    house(scene, 206, 410, 86, 54, { wall: '#CC5A48', roof: '#8E4A4A', cols: 2 });
    clay(scene, block(232, 376, 34, 34, 1), '#FFF3E0', 0.5);
    canvas.drawPath(shape('M234 378 L264 408 M264 378 L234 408'), line(tone('#CC5A48'), 3));
    tree(scene, 40, 420, 62);
    const near = hills(scene, 430, [8, 62, 2], '#92C366', '#528D49');
    // The second number scales the sheep, and near(x) + 26 puts it a little below the ridge
    // whatever the slope does there.
    for (const [x, size] of pairs(92, 1, 142, 0.8)) {
      // Sheep graze.
      const y = near(x) + 26;
      ground(scene, x, y + 11 * size, 20 * size, 4);
      // Legs go before the fleece, whose balls then hide their upper ends.
      for (const dx of [-8, -3, 6, 10]) canvas.drawLine(x + dx * size, y + 4, x + dx * size, y + 12 * size, line(tone('#4A4550'), 2.2));
      for (const [dx, dy, r] of threes(-9, 0, 7, 9, 0, 7, -4, -5, 8, 5, -5, 8, 0, 2, 8))
        ball(scene, x + dx * size, y + dy * size, r * size, '#FFF9EC', 0.6);
      ball(scene, x - 17 * size, y - 1, 5 * size, '#4A4550');
    }
    meadow(scene, () => 462, GREEN, PETALS, 240);
    fence(scene, 540, 56, '#C79A6C');
  },

  desert(scene: Scene) {
    sky(scene, 360);
    cloud(scene, 250, 96, 46);
    // Left foot, width, height of the flat top and colour; the outline is built from fractions of
    // the width, so wide and narrow rocks share one form.
    for (const [x, w, top, ink] of [
      [-20, 130, 282, '#D98C66'],
      [222, 140, 262, '#E09A70'],
      [150, 54, 310, '#CF8566'],
    ] as const) {
      clay(
        scene,
        shape(
          `M${x} 366 L${x + 0.16 * w} ${top + 26} Q${x + 0.18 * w} ${top} ${x + 0.3 * w} ${top} H${x + 0.74 * w} Q${x + 0.84 * w} ${top} ${x + 0.86 * w} ${top + 30} L${x + w} 366Z`,
        ),
        ink,
      );
      // Bands lie 30, 52 and 74 below the top, however tall the rock is. On the lowest, with its
      // top at 310, the last falls at 384, past the foot at 366, where the hills are painted next.
      for (const at of [0.3, 0.52, 0.74])
        scene.canvas.drawLine(x + 0.16 * w, top + at * 100, x + 0.86 * w, top + at * 100 + 3, line(scene.tone('#B4664E'), 3, 0.35));
    }
    hills(scene, 366, [7, 70, 1, 3, 26, 0], '#F0BE86', '#DB9764');
    cactus(scene, 150, 402, 40);
    cactus(scene, 306, 398, 30);
    hills(scene, 420, [11, 66, 3.4, 3, 25, 0], '#F6CF98', '#DE9F68');
    house(scene, 26, 446, 74, 44, { wall: '#F2D6B0', roof: '#C9764E', cols: 2, door: '#4F9AA0', flat: true });
    cactus(scene, 262, 520, 100);
    // Follows the large cactus on purpose of depth: this ridge lies in front of it, and the stones
    // and bushes come after.
    hills(scene, 504, [8, 72, 0.6, 3, 22, 0], '#FAD9A6', '#E2A870');
    for (const [x, y, r] of threes(70, 540, 13, 90, 546, 8, 190, 532, 9)) ball(scene, x, y, r, '#C98F76');
    for (const [x, y] of pairs(40, 548, 142, 546, 312, 540)) bush(scene, x, y, 15, '#86AE72', '#F08FA6');
  },

  balloons(scene: Scene) {
    sky(scene, 390);
    cloud(scene, 66, 110, 40);
    cloud(scene, 282, 266, 44);
    cloud(scene, 40, 330, 30);
    hills(scene, 392, [16, 58, 1, 5, 24, 0], '#A4C9B6', '#77A8A0');
    hills(scene, 424, [12, 74, 3.6, 4, 27, 0], '#B0D184', '#74AA66');
    balloon(scene, 78, 236, 50, '#F2C14E', '#FFF3D8');
    balloon(scene, 176, 346, 30, '#7FB6D0', '#FFFFFF');
    balloon(scene, 300, 376, 20, '#B48AD0', '#FFE7F2');
    balloon(scene, 236, 150, 74, '#E2604E', '#FFE9CF');
    for (const [x, y, size] of threes(30, 452, 30, 62, 460, 24, 300, 448, 34)) tree(scene, x, y, size);
    house(scene, 150, 464, 44, 26, { wall: '#FFF3DC', roof: '#C96A56', chimney: true, door: '#5E8F8A' });
    meadow(scene, hills(scene, 476, [8, 66, 2, 3, 22, 0], '#8FC15F', '#4E8C46'), GREEN, PETALS, 320);
  },

  vineyard(scene: Scene) {
    sky(scene, 340);
    cloud(scene, 244, 92, 48);
    cloud(scene, 74, 150, 34);
    hills(scene, 342, [13, 60, 3, 5, 22, 0], '#B9C9A0', '#93AC92');
    const crest = hills(scene, 372, [16, 74, 0.2, 4, 30, 0], '#CFD28A', '#9CB266');
    // Ten below the crest, so that the house sits in the slope and not on its very edge.
    house(scene, 216, crest(240) + 10, 62, 38, { wall: '#F0CFA0', roof: '#C9764E', cols: 3, door: '#7A5A44', chimney: true });
    for (const [x, size] of pairs(150, 34, 166, 42, 184, 38, 296, 40, 312, 32)) cypress(scene, x, crest(x) + 12, size);
    hills(scene, 420, [10, 82, 4.2], '#B9CE78', '#7FA356');
    // The rows run up the hill and draw together.
    for (let step = 0; step < 17; step++) {
      // The power crowds the far steps together: halfway, at step 8, t is only about 0.31.
      // Everything below grows with t, from a bush of 3.4 at the crest to 16.4 in front, and from
      // rows 17 apart to 73.
      const t = (step / 16) ** 1.7;
      const size = 3.4 + 13 * t;
      for (let row = -6; row <= 6; row++) {
        const [x, y] = [196 + row * (17 + 56 * t) - 26 * t, crest(196) + 62 + 158 * t + 0.4 * Math.abs(row)];
        // Bushes wholly outside the view are passed over; the margin of 20 exceeds the largest
        // radius, so none vanishes while part of it would show.
        if (x < -20 || x > VIEW.width + 20) continue;
        ball(scene, x, y, size, mix([112, 162, 78], [156, 190, 84], scene.rand()), 0.8);
        // Grapes appear from step 9, where size first passes 8, and on every other bush like a
        // chessboard. An odd sum below zero gives -1, which still counts as true.
        if (size < 8 || (row + step) % 2) continue;
        for (const [dx, dy] of pairs(-0.2, 0.2, 0.14, 0.24, -0.03, 0.5))
          ball(scene, x + dx * size, y + dy * size, 0.2 * size, '#7A4E8E', 0.8);
      }
    }
  },
};
