import type { StyleProp, TextStyle } from 'react-native';

export type FontScale = {
  /** How much larger than usual the user wants text; 1 is the usual size. For layouts that must make room for it. */
  useFontScale(): number;
  /** The style in which text is handed to the platform: it grows by itself on phones. */
  scaleText(style: StyleProp<TextStyle>): StyleProp<TextStyle>;
};
