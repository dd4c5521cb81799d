import { paintCat } from './cat';
import { room } from './room';
import { things } from './things';
import { view } from './view';

export const pictures = {
  'window-room': { quality: 84, ...room },
  'window-things': { quality: 88, ...things },
  'window-city': { quality: 95, ...view('rainy-street', 'lamps') },
  'window-harbour': { quality: 95, ...view('seaside-village', 'lamps') },
  'window-woods': { quality: 95, ...view('mossy-forest', 'moon') },
  'window-ginger': { quality: 88, ...paintCat('ginger') },
  'window-grey': { quality: 88, ...paintCat('grey') },
  'window-black': { quality: 88, ...paintCat('black') },
  'window-calico': { quality: 88, ...paintCat('calico') },
};
