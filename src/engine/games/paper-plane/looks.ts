/** Blue clay by day, and the same town when only one window is still lit. */
export const LOOKS = {
  light: {
    sky: ['#3F86A8', '#5AA3C2', '#8CC3D6'],
    ball: ['#7CC4DF', '#4F9BBC', '#2F6E8D', '#245670'],
    hedge: ['#6FB3C4', '#3F849C', '#285D75', '#1D475C'],
    haze: '#9ACBDA',
    ground: ['#3B7C93', '#1F4E66'],
    far: [0.77, '#7FBACF'],
    night: undefined,
    paper: '#FBF6EA',
    shade: '#7F98A3',
    glow: '#FFD48A',
    glowing: 0.46,
    smoke: '#FFFFFF',
    ink: '#FFFFFF',
  },
  dark: {
    sky: ['#0B1D2C', '#143247', '#24506A'],
    ball: ['#2A5A74', '#1B4259', '#122E41', '#0C2130'],
    hedge: ['#214A5C', '#153547', '#0D2433', '#081823'],
    haze: '#1C4358',
    ground: ['#12303F', '#0A1C28'],
    far: [0.85, '#1B4055'],
    /** What is left of red, green and blue. */
    night: [0.25, 0.36, 0.42],
    paper: '#E9EAE6',
    shade: '#586F80',
    glow: '#FFC670',
    glowing: 0.55,
    smoke: '#B9D3E2',
    ink: '#E8EEF0',
  },
} as const;

export type Look = (typeof LOOKS)['light' | 'dark'];
