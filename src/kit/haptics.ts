export type HapticKind = 'selection' | 'light' | 'soft' | 'medium' | 'heavy' | 'rigid' | 'success' | 'warning' | 'error';

const send = () => false as false | Promise<void>;

export const haptics: Record<HapticKind, () => false | Promise<void>> = {
  selection: send,
  light: send,
  soft: send,
  medium: send,
  heavy: send,
  rigid: send,
  success: send,
  warning: send,
  error: send,
};
