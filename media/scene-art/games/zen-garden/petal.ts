import type { SkCanvas } from '@shopify/react-native-skia';
import { across, line, placed, shape } from '@/kit/canvas/brush';

const PETAL = shape('M-5.6 0 C-3 -4.6 3 -4.8 5.4 -1.4 L4.2 0 L5.4 1.5 C2.4 4.4 -3 3.8 -5.6 0Z');

export function petal(canvas: SkCanvas, kind: number) {
  placed(canvas, [0, 0], 0.4 * kind, () => {
    canvas.drawPath(
      PETAL,
      across(
        [-6, 1],
        [5, -2],
        [
          [0, ['#F08FAE', '#F3A0B8', '#EE86A4'][kind]],
          [0.45, ['#FBC6D4', '#FCD3DC', '#F9BACB'][kind]],
          [1, '#FFF2F4'],
        ],
      ),
    );
    canvas.drawPath(shape('M-5 0 Q0 -1 4 -0.4 M-4 0.2 Q0 1.4 3.6 1.4'), line('#E77E9E', 0.4, 0.4));
  });
}
