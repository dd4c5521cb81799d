import { jar, lid, plate } from './china';
import { things } from './things';

export const pictures = { 'slime-plate': plate, 'slime-jar': jar, 'slime-lid': lid, 'slime-things': things };
