import type { MouseEvent } from 'react';
import type { TextInputScrollEvent } from 'react-native';

export const scrolledBy = ({ nativeEvent }: TextInputScrollEvent) => (nativeEvent as unknown as { target: HTMLElement }).target.scrollTop;

// A browser takes the focus when the press begins. The screen would move before it ends, and the press would miss.
export const keepsFocus = { onMouseDown: (event: MouseEvent) => event.preventDefault() };
