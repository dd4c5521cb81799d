import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, around, fill, line, onto, oval } from '@/kit/canvas/brush';

/** Enamelled tin. Its rose is at the origin, the spout rises to it from the body, the handle arches over the top. */
export function paintCan(canvas: SkCanvas) {
  const [deep, mid, pale] = ['#2F6E80', '#5FAFC5', '#B9E6EF'];
  const handle = Skia.PathBuilder.Make().moveTo(58, -12).cubicTo(62, -34, 92, -30, 84, 6).quadTo(82.5, 11, 77, 12).build();
  canvas.drawPath(handle, line('#1F4C5A', 6));
  canvas.drawPath(handle, line(deep, 5));
  canvas.save();
  canvas.translate(-0.7, -1);
  canvas.drawPath(handle, line(pale, 1.4, 0.7));
  canvas.restore();

  // The spout narrows towards the rose.
  const spout = Skia.PathBuilder.Make().moveTo(38, 8).quadTo(18, 4, 3.5, -2.2).lineTo(0.4, 3.8).quadTo(14, 15, 37, 24).close().build();
  canvas.drawPath(
    spout,
    across(
      [16, 2],
      [11, 17],
      [
        [0, pale],
        [0.35, mid],
        [1, '#245866'],
      ],
    ),
  );
  canvas.drawPath(Skia.PathBuilder.Make().moveTo(35, 3).quadTo(32, -8, 45, -9).build(), line('#3E8DA2', 2));

  const body = Skia.PathBuilder.Make()
    .moveTo(34, -9)
    .quadTo(55, -14.5, 76, -9)
    .lineTo(80, 22)
    .quadTo(80, 27, 74, 27.6)
    .quadTo(55, 30.4, 36, 27.6)
    .quadTo(30, 27, 30, 22)
    .close()
    .build();
  canvas.drawPath(
    body,
    across(
      [30, 0],
      [80, 0],
      [
        [0, mid],
        [0.16, pale],
        [0.32, '#8FD0DF'],
        [0.62, mid],
        [0.88, deep],
        [1, '#3F8599'],
      ],
    ),
  );
  canvas.drawPath(
    body,
    across(
      [0, -12],
      [0, 30],
      [
        [0, '#FFFFFF', 0.18],
        [0.5, '#FFFFFF', 0],
        [1, '#0E3440', 0.42],
      ],
    ),
  );
  for (const [y, bow] of [
    [9, 2.4],
    [14, 2.6],
  ]) {
    const hoop = Skia.PathBuilder.Make()
      .moveTo(31.6, y)
      .quadTo(55, y + 2 * bow, 78.6, y)
      .build();
    canvas.save();
    canvas.translate(0, 1);
    canvas.drawPath(hoop, onto(line('#17424F', 1.2, 0.6)));
    canvas.restore();
    canvas.drawPath(hoop, onto(line('#FFFFFF', 1.1, 0.55)));
  }
  // Where the enamel has worn off.
  for (const [x, y, r] of [
    [37, 25, 1.5],
    [72, 24.5, 1.1],
    [74.5, -4, 0.9],
  ])
    canvas.drawOval(oval(x, y, r, 0.7 * r), fill('#7A4F38', 0.75));
  canvas.drawOval(oval(54, -11, 21, 4.2), fill(deep));
  canvas.drawOval(oval(54, -11, 19, 3.1), fill('#12333D'));
  canvas.drawOval(
    oval(54, -10, 16.5, 1.9),
    around([50, -10], 17, [
      [0, '#A6DDF2'],
      [1, '#3E8DA2'],
    ]),
  );
  const cover = Skia.PathBuilder.Make().moveTo(55, -15).quadTo(72, -16, 75, -11).quadTo(70, -7.4, 55, -7).close().build();
  canvas.drawPath(
    cover,
    across(
      [55, -15],
      [70, -7],
      [
        [0, pale],
        [0.5, mid],
        [1, deep],
      ],
    ),
  );

  canvas.save();
  canvas.translate(-1, -0.5);
  canvas.rotate(-62, 0, 0);
  canvas.drawOval(oval(0, 1.6, 7.4, 3.6), fill('#1F4C5A'));
  canvas.drawOval(
    oval(0, 0, 7.4, 3.4),
    across(
      [-7, 0],
      [7, 0],
      [
        [0, '#3E8DA2'],
        [0.4, pale],
        [1, deep],
      ],
    ),
  );
  for (let i = 0; i < 14; i++) {
    const out = Math.sqrt((i + 0.5) / 14);
    canvas.drawOval(oval(5.8 * out * Math.cos(2.4 * i), 2.5 * out * Math.sin(2.4 * i), 0.5, 0.36), fill('#12333D', 0.9));
  }
  canvas.restore();
}

/** Drawn out by its fall, with the sky in its upper side. */
export function paintDrop(canvas: SkCanvas) {
  const drop = Skia.PathBuilder.Make()
    .moveTo(0, -4.6)
    .cubicTo(0.7, -1.6, 1.9, -0.4, 1.8, 1.2)
    .cubicTo(1.7, 3.5, -1.7, 3.5, -1.8, 1.2)
    .cubicTo(-1.9, -0.4, -0.7, -1.6, 0, -4.6)
    .close()
    .build();
  canvas.drawPath(
    drop,
    across(
      [-1.8, 0],
      [1.8, 0],
      [
        [0, '#DDF3FF', 0.95],
        [0.5, '#9FD8F2', 0.85],
        [1, '#5FA9D0', 0.95],
      ],
    ),
  );
  canvas.drawPath(drop, line('#FFFFFF', 0.35, 0.75));
  canvas.drawOval(oval(-0.6, 0.6, 0.4, 0.95), fill('#FFFFFF', 0.95));
}

/** Four points of light with arms of length 1, and a glow around them. */
export function paintStar(canvas: SkCanvas) {
  canvas.drawCircle(
    0,
    0,
    1.7,
    around([0, 0], 1.7, [
      [0, '#FFD862', 0.95],
      [0.3, '#F8BE44', 0.4],
      [1, '#F8BE44', 0],
    ]),
  );
  const star = Skia.PathBuilder.Make()
    .moveTo(0, -1)
    .quadTo(0, 0, 1, 0)
    .quadTo(0, 0, 0, 1)
    .quadTo(0, 0, -1, 0)
    .quadTo(0, 0, 0, -1)
    .close()
    .build();
  canvas.drawPath(star, fill('#FFEDB0'));
  canvas.drawPath(star, line('#FFEDB0', 0.09));
  canvas.drawCircle(0, 0, 0.22, fill('#FFFFFF', 1, 0.08));
}
