import { FadeInDown } from 'react-native-reanimated';

/** An entrance: fades in while rising 8 px. */
export const rise = () => FadeInDown.withInitialValues({ opacity: 0, transform: [{ translateY: 8 }] });
