/** The air from the lawn to the stars, and what stands in it, by day and by night. */
export const LOOKS = {
  light: {
    air: ['#F8DDBE', '#A9D0E3', '#6BA5D3', '#447BB6', '#2A4785', '#141B47'],
    cloud: ['#FFFDF6', '#9DBFDD'],
    shade: '#3D2B4A',
    bird: '#2C3E63',
    stars: 0,
    night: false,
  },
  dark: {
    air: ['#4B5478', '#33456F', '#263A66', '#1C2B55', '#121B3F', '#080C24'],
    cloud: ['#8C9CC4', '#2F3F6C'],
    shade: '#10122B',
    bird: '#0E1630',
    stars: 0.45,
    night: true,
  },
};

export type Look = (typeof LOOKS)['light'];
