import { FadeInDown } from 'react-native-reanimated';

// In a browser, Reanimated takes an element out of the layout a second after it entered with keyframes or initial values
// of its own, and what follows slides under it. It leaves its own entrances alone, so this one only gets our distance:
// of two keyframes with one name, the later holds.
const style = document.createElement('style');
style.textContent = '@keyframes FadeInDown { from { opacity: 0; transform: translateY(8px) } to { opacity: 1; transform: none } }';
document.head.append(style);

export const rise = () => new FadeInDown();
