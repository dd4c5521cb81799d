import type { TextInputScrollEvent } from 'react-native';

/** How far the writing in a field is scrolled. */
export const scrolledBy = ({ nativeEvent }: TextInputScrollEvent) => nativeEvent.contentOffset.y;

/** For a place with buttons: a press there leaves the field its focus, as phones do anyway. */
export const keepsFocus = {};
