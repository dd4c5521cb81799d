import { folk } from './folk';
import { houses } from './house';
import { base, glass, key, tableTop } from './stand';
import { things } from './things';

export const pictures = {
  'snow-globe-table': tableTop,
  'snow-globe-base': base,
  'snow-globe-glass': glass,
  'snow-globe-key': key,
  'snow-globe-things': things,
  'snow-globe-folk': folk,
  'snow-globe-houses': houses('walls', 74),
  'snow-globe-roofs': houses('snow', 70),
  'snow-globe-windows': houses('windows', 60),
};
