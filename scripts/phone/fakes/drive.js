// Opens a screen, plays it, leaves it and opens it again. What a thread did is told as [milliseconds here, native calls, objects and
// numbers in lists that native code reads].
const phone = globalThis.__phone;
const { createElement } = require('react');
require('react-native-gesture-handler');

/** So many frames after it was opened, a screen stands: its art is painted, its first pictures are drawn. */
const STANDS = 60;
const host = { sound: true, haptics: true, haptic_strength: 'full', volume: 1, reduce_motion: false, low_end: false, colors: [] };

module.exports = ({ load, AreaContext, MiniAppContext, id, isGame, frames, warm, hands }) => {
  const area = { width: 412, height: isGame ? 915 : 760 };
  phone.area = area;
  const { count } = phone;
  const costOf = (run) => {
    const { calls, objects, numbers } = count;
    phone.restartClock();
    const ms = phone.measure(run);
    return [ms, count.calls - calls, count.objects - objects, count.numbers - numbers];
  };
  const touch = (...how) => phone.touch(...how);
  const play = (i) => {
    if (hands) hands(i, touch, area, phone);
    phone.frame();
  };

  const entry = { id, title: id, colors: ['#88aacc', '#445566'], category: 'x', load() {} };
  const game = { name: id.replace(/-/g, '_'), id, top: 0.1, bottom: 0.04, dark: false, inbox: '/inbox', host };
  let visit = 0;
  let Screen;
  const open = () => {
    const script = [];
    const drawn = [];
    script.push(
      costOf(() => {
        Screen ||= load();
        const screen = createElement(Screen, isGame ? { ...game, visit: ++visit } : {});
        const inArea = createElement(AreaContext.Provider, { value: area }, screen);
        phone.render(createElement(MiniAppContext.Provider, { value: entry }, inArea));
      }),
    );
    for (let i = 0; i < STANDS; i++) {
      phone.now += 1000 / 60;
      script.push(costOf(phone.turn));
      drawn.push(costOf(phone.frame));
    }
    return { script, drawn };
  };

  const first = open();
  for (let i = 0; i < warm; i++) {
    phone.now += 1000 / 60;
    play(i);
    phone.turn();
  }
  const played = { script: [], drawn: [] };
  let dearest;
  for (let i = warm; i < warm + frames; i++) {
    phone.now += 1000 / 60;
    count.by = {};
    played.drawn.push(costOf(() => play(i)));
    const [ms] = played.drawn.at(-1);
    if (!dearest || ms > dearest.ms) dearest = { ms, frame: i, by: count.by };
    played.script.push(costOf(phone.turn));
  }
  return { first, played, again: open(), dearest: dearest?.by };
};
