/** The icon font. Its table of seven thousand signs is read when the first of them is drawn: only what is imported by its name waits. */
export { default as FontIcon } from '@expo/vector-icons/MaterialCommunityIcons';
