import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, around, evenly, fill, inside, line, oval, polygon, shape } from '@/kit/canvas/brush';

/** The bathroom behind you, as the mirror shows it, 340 points wide and 540 high: a window and a tub. */
export function paintReflection(canvas: SkCanvas, dark: boolean) {
  const tone = (light: string, night: string) => (dark ? night : light);
  canvas.drawPaint(across([0, 0], [340, 540], evenly(dark ? ['#34508A', '#243A6C', '#1A2A52'] : ['#86B4E2', '#6A9AD2', '#5687C2'])));
  // Tiles.
  const joint = line(tone('#A9CBEC', '#45629C'), 1.6, 0.5);
  for (let y = 268; y < 420; y += 34) canvas.drawLine(0, y, 340, y, joint);
  for (let x = 8; x < 340; x += 34) canvas.drawLine(x, 268, x, 420, joint);
  canvas.drawRect(Skia.XYWHRect(0, 258, 340, 10), fill(tone('#CFE2F5', '#5474AE')));
  // The window with its evening, high up: the middle stays calm.
  canvas.save();
  canvas.translate(64, 0);
  canvas.scale(0.74, 0.74);
  const pane = Skia.XYWHRect(178, 84, 116, 140);
  canvas.drawRect(Skia.XYWHRect(166, 72, 140, 164), fill(tone('#C4DAF0', '#52699C')));
  canvas.drawRect(
    pane,
    across([178, 84], [240, 224], evenly(dark ? ['#18264F', '#2A3D75', '#46508C'] : ['#BFDDF6', '#D3E7F6', '#F6E6C4'])),
  );
  inside(canvas, Skia.PathBuilder.Make().addRect(pane).detach(), () => {
    canvas.drawCircle(256, 128, 17, fill(tone('#FFF8E0', '#F4F0DC')));
    if (dark) canvas.drawCircle(264, 122, 15, fill('#1B2A5A'));
    canvas.drawCircle(
      256,
      128,
      46,
      around([256, 128], 46, [
        [0, '#FFFFFF', 0.5],
        [1, '#FFFFFF', 0],
      ]),
    );
    canvas.drawOval(oval(196, 232, 64, 34), fill(tone('#86B6C4', '#1C2E4E')));
    canvas.drawOval(oval(276, 236, 60, 42), fill(tone('#6FA3BC', '#16243F')));
  });
  canvas.drawLine(236, 84, 236, 224, line(tone('#C4DAF0', '#52699C'), 6));
  canvas.drawLine(178, 152, 294, 152, line(tone('#C4DAF0', '#52699C'), 6));
  canvas.drawRect(Skia.XYWHRect(158, 232, 156, 9), fill(tone('#D5E5F5', '#6078AC')));
  canvas.restore();
  // A plant on a shelf.
  canvas.save();
  canvas.translate(-26, 76);
  canvas.drawRect(Skia.XYWHRect(28, 214, 92, 7), fill(tone('#CFE2F5', '#5474AE')));
  for (let n = 0; n < 9; n++) {
    const [lean, long] = [(n - 4) * 0.3, 48 - 2.4 * Math.abs(n - 4) + (n % 2) * 12];
    const [x, y] = [74 + long * Math.sin(lean), 184 - long * Math.cos(lean)];
    canvas.drawPath(
      shape(`M 72 188 Q ${(72 + x) / 2 - 9} ${(188 + y) / 2} ${x} ${y} Q ${(72 + x) / 2 + 9} ${(188 + y) / 2 + 3} 78 188 Z`),
      fill(tone(n % 2 ? '#5CA3A6' : '#7BBDB8', n % 2 ? '#24564F' : '#306B5C')),
    );
  }
  canvas.drawPath(
    polygon([
      [54, 184],
      [94, 184],
      [88, 214],
      [60, 214],
    ]),
    fill(tone('#F2CE6B', '#A5884C')),
  );
  canvas.restore();
  // A towel on its hook.
  canvas.drawPath(shape('M 18 322 C 30 316 44 318 52 324 L 56 420 C 44 428 26 426 14 420 Z'), fill(tone('#F6D26E', '#A98A4A')));
  canvas.drawPath(shape('M 15 394 L 55.4 396 L 55.8 406 L 14.6 404 Z'), fill(tone('#FFF4D2', '#CDB578')));
  // The tub.
  canvas.drawPath(
    shape('M 72 392 L 352 392 L 352 560 L 110 560 C 84 520 76 450 72 392 Z'),
    across([80, 380], [260, 560], evenly(dark ? ['#8FA2CC', '#61769F', '#3D5283'] : ['#FFFFFF', '#E3EDF7', '#AFC6E0'])),
  );
  canvas.drawRRect({ rect: Skia.XYWHRect(62, 382, 300, 17), rx: 8.5, ry: 8.5 }, fill(tone('#FFFFFF', '#A5B6DC')));
  // Foam.
  for (let n = 0; n < 17; n++)
    canvas.drawCircle(
      92 + 15.5 * n,
      379 - 7 * Math.sin(1.9 * n) ** 2,
      12 + 5 * Math.sin(2.7 * n + 1),
      fill(n % 3 ? tone('#FAFDFF', '#B5C4E6') : tone('#E6F0FA', '#93A6D0')),
    );
  // Light falls in from the left.
  canvas.drawPaint(
    across(
      [0, 0],
      [340, 420],
      [
        [0, '#FFFFFF', dark ? 0.07 : 0.24],
        [0.6, '#FFFFFF', 0],
        [1, '#0C2250', 0.16],
      ],
    ),
  );
}
