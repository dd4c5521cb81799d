import { Platform } from 'react-native';

const IN_BROWSER = Platform.OS === 'web';

/** The library joins the colours of corners one by one, and copies all of them each time: in a browser they come to it joined. */
export function joined(colours: Float32Array[]) {
  'worklet';
  if (!IN_BROWSER) return colours;
  const all = new Float32Array(4 * colours.length);
  for (let i = 0; i < colours.length; i++) all.set(colours[i], 4 * i);
  return [all];
}
