export type ImpactStyle = 'light' | 'soft' | 'medium' | 'heavy' | 'rigid';

/** What the phone can be asked to do. None of the results ever fails. */
export type Haptics = {
  selection(): Promise<void>;
  impact(style: ImpactStyle): Promise<void>;
  notification(kind: 'success' | 'warning' | 'error'): Promise<void>;
};
