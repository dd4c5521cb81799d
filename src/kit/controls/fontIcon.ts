import createIconSet from '@expo/vector-icons/createIconSet';
import { icons } from '@/generated/icons';

/** The icon font, which the phone has under the same name. It holds the signs that are named somewhere in src. */
export const FontIcon = createIconSet(icons, 'material-community', require('../../../assets/fonts/icons.ttf'));
