import { WALL, type WallColours } from '@/engine/games/water-sort/colours';
import { COLUMN_DETAIL } from '@/engine/games/water-sort/columns';
import { SLIM } from '@/engine/games/water-sort/level';
import { WALL_DETAIL, WALL_SIZE } from '@/engine/games/water-sort/wall';
import { WATERS } from '@/engine/games/water-sort/waters';
import { pictureOf } from '../../picture';
import { drawColumns } from './columns';
import { drawWall } from './wall';

const wall = (colours: WallColours) => pictureOf({ ...WALL_SIZE, detail: WALL_DETAIL }, 70, (canvas) => drawWall(canvas, colours));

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
