import type { SkCanvas } from '@shopify/react-native-skia';
import { WALL, type WallColours } from '@/engine/water-sort/colours';
import { COLUMN_DETAIL } from '@/engine/water-sort/columns';
import { SLIM } from '@/engine/water-sort/level';
import { WALL_DETAIL, WALL_SIZE } from '@/engine/water-sort/wall';
import { WATERS } from '@/engine/water-sort/waters';
import { drawColumns } from './columns';
import { drawWall } from './wall';

const wall = (colours: WallColours) => ({
  width: WALL_DETAIL * WALL_SIZE.width,
  height: WALL_DETAIL * WALL_SIZE.height,
  quality: 70,
  draw(canvas: SkCanvas) {
    canvas.scale(WALL_DETAIL, WALL_DETAIL);
    drawWall(canvas, colours);
  },
});

export const pictures = {
  'tiled-wall-day': wall(WALL.light),
  'tiled-wall-evening': wall(WALL.dark),
  'twelve-waters': {
    width: 2 * WATERS.length * COLUMN_DETAIL,
    height: Math.ceil(SLIM * COLUMN_DETAIL),
    quality: 82,
    draw: drawColumns,
  },
};
