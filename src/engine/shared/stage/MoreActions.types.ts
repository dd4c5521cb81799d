import type { ViewProps } from 'react-native';

export type MoreActionsProps = Pick<ViewProps, 'accessibilityActions'> & { act: (name: string) => void };
