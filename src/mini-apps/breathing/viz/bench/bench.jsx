import { Canvas, Picture, Skia, PaintStyle, BlurStyle, TileMode, vec, StrokeCap, VertexMode, BlendMode } from '@shopify/react-native-skia';
import { useMemo } from 'react';
import { View, useWindowDimensions } from 'react-native';
import { useDerivedValue, useFrameCallback, useSharedValue } from 'react-native-reanimated';
import Proto from '../proto';

function paint(color, o = {}) { const p = Skia.Paint(); p.setAntiAlias(true); p.setColor(Skia.Color(color)); if (o.stroke) { p.setStyle(PaintStyle.Stroke); p.setStrokeWidth(o.stroke); if (o.cap) p.setStrokeCap(StrokeCap.Round); } if (o.blur) p.setMaskFilter(Skia.MaskFilter.MakeBlur(o.solid ? BlurStyle.Solid : BlurStyle.Normal, o.blur, true)); if (o.grad) p.setShader(Skia.Shader.MakeLinearGradient(vec(0, 0), vec(0, o.grad), [Skia.Color('#4FB3C9'), Skia.Color('#0A2C49')], null, TileMode.Clamp)); return p; }
const W = 412, H = 915;
const surf = (x, t) => 400 + 120 * Math.cos(x * 0.0169 + t) + 3 * Math.sin(x * 0.1 + t);
const wavePath = (t, close, step = 6) => { const b = Skia.PathBuilder.Make(); b.moveTo(0, close ? H : surf(0, t)); for (let x = 0; x <= W + step; x += step) b.lineTo(x, surf(x, t)); if (close) { b.lineTo(W + 6, H); b.close(); } const p = b.build(); b.dispose(); return p; };
const quadPath = (t, close) => { const b = Skia.PathBuilder.Make(); const s = 12; b.moveTo(0, surf(0, t)); for (let x = s; x <= W + s; x += s) b.quadTo(x - s/2, 2 * surf(x - s / 2, t) - (surf(x-s,t) + surf(x,t)) / 2, x, surf(x, t)); if (close) { b.lineTo(W + 12, H); b.lineTo(0, H); b.close(); } const p = b.build(); b.dispose(); return p; };
const star = Array.from({ length: 50 }, (_, i) => [Math.abs(Math.sin(i * 91.7) * 43758) % 1, Math.abs(Math.sin(i * 17.7) * 43758) % 1]);
const stars = () => { const b = Skia.PathBuilder.Make(); for (const [x, y] of star) b.addCircle(x * W, y * H * 0.5, 1.2); return b.build(); };
const rr = () => Skia.RRectXY(Skia.XYWHRect(-150, -150, 300, 300), 40, 40);
const sidePath = () => Skia.Path.MakeFromSVGString('M -150 110 L -150 -110 A 40 40 0 0 1 -110 -150');
const tests = {
  none: () => () => {},
  fill: () => { const p = paint('#fff', { grad: 900 }); return (c, t) => { const w = wavePath(t, true); c.drawPath(w, p); w.dispose(); }; },
  quadfill: () => { const p = paint('#fff', { grad: 900 }); return (c, t) => { const w = quadPath(t, true); c.drawPath(w, p); w.dispose(); }; },
  fillnoaa: () => { const p = paint('#fff', { grad: 900 }); p.setAntiAlias(false); return (c, t) => { const w = wavePath(t, true); c.drawPath(w, p); w.dispose(); }; },
  rect: () => { const p = paint('#fff', { grad: 900 }); return (c, t) => { c.drawRect(Skia.XYWHRect(0, 400 + Math.sin(t), W, H), p); }; },
  stroke2: () => { const p = paint('#fff', { stroke: 2 }); return (c, t) => { const w = wavePath(t, false); c.drawPath(w, p); w.dispose(); }; },
  strokehair: () => { const p = paint('#fff', { stroke: 1 }); return (c, t) => { const w = wavePath(t, false); c.drawPath(w, p); w.dispose(); }; },
  strokeblur: () => { const p = paint('#fff', { stroke: 6, blur: 6 }); return (c, t) => { const w = wavePath(t, false); c.drawPath(w, p); w.dispose(); }; },
  verts: () => { const p = paint('#fff', { grad: 900 }); return (c, t) => { const v = []; for (let x = 0; x <= W + 6; x += 6) v.push(vec(x, surf(x, t)), vec(x, H)); const m = Skia.MakeVertices(VertexMode.TriangleStrip, v, null, null); c.drawVertices(m, BlendMode.Src, p); m.dispose(); }; },
  vertsline: () => { const p = paint('#fff'); const a = Skia.Color('rgba(255,255,255,0)'), b = Skia.Color('rgba(255,255,255,0.8)'); return (c, t) => { const v = [], cl = []; for (const k of [[-2, -1, a, b], [-1, 1, b, b], [1, 2, b, a]]) for (let x = 0; x <= W + 6; x += 6) { const y = surf(x, t), y2 = surf(x + 6, t); v.push(vec(x, y + k[0]), vec(x, y + k[1]), vec(x + 6, y2 + k[0]), vec(x + 6, y2 + k[0]), vec(x, y + k[1]), vec(x + 6, y2 + k[1])); cl.push(k[2], k[3], k[2], k[2], k[3], k[3]); } const m = Skia.MakeVertices(VertexMode.Triangles, v, null, cl); c.drawVertices(m, BlendMode.Dst, p); m.dispose(); }; },
  stars: () => { const p = paint('#fff'), s = stars(); return (c) => c.drawPath(s, p); },
  starsblur: () => { const p = paint('#fff', { blur: 1.6, solid: true }), s = stars(); return (c) => c.drawPath(s, p); },
  starcircles: () => { const p = paint('#fff'); return (c) => { for (const [x, y] of star) c.drawCircle(x * W, y * H / 2, 1.2, p); }; },
  circleblur: () => { const p = paint('rgba(255,200,150,0.4)', { blur: 52 }); return (c, t) => c.drawCircle(206, 400, 140 + 20 * Math.sin(t), p); },
  circlegrad: () => { const p = Skia.Paint(); p.setAntiAlias(true); return (c, t) => { const r = 300 + 20 * Math.sin(t); const s = Skia.Shader.MakeRadialGradient(vec(206, 400), r, [0, 1, 2, 3, 4, 5].map((k) => Skia.Color(`rgba(255,200,150,${0.4 * (1 - k / 5)})`)), null, TileMode.Clamp); p.setShader(s); c.drawCircle(206, 400, r, p); s.dispose(); }; },
  sides: () => { const p = paint('#fff', { stroke: 4, cap: 1 }), s = sidePath(); return (c) => { c.translate(206, 300); for (let i = 0; i < 4; i++) { c.rotate(90, 0, 0); c.drawPath(s, p); } }; },
  sideblur: () => { const p = paint('#fff', { stroke: 14, cap: 1, blur: 10 }), s = sidePath(); return (c) => { c.translate(206, 300); for (let i = 0; i < 4; i++) { c.rotate(90, 0, 0); c.drawPath(s, p); } }; },
  rrect: () => { const p = paint('#fff', { stroke: 4 }); return (c) => { c.translate(206, 300); c.drawRRect(rr(), p); }; },
  rrectblur: () => { const p = paint('#fff', { blur: 10 }); return (c) => { c.translate(206, 300); c.drawRRect(rr(), p); }; },
  image: () => { const s = Skia.Surface.Make(300, 300); s.getCanvas().drawRRect(Skia.RRectXY(Skia.XYWHRect(0, 0, 300, 300), 40, 40), paint('#fff', { grad: 300 })); const im = s.makeImageSnapshot(); const p = Skia.Paint(); return (c, t) => { c.translate(206, 300); c.rotate(Math.sin(t) * 20, 0, 0); c.drawImageRect(im, Skia.XYWHRect(0, 0, 300, 300), Skia.XYWHRect(-150, -150, 300, 300), p); }; },
  clip: () => { const p = paint('#fff', { grad: 900 }); return (c, t) => { const w = wavePath(t, true); c.save(); c.clipPath(w, 1, true); c.drawRect(Skia.XYWHRect(170, 0, 70, H), p); c.restore(); w.dispose(); }; },
  points: () => { const p = paint('#fff', { stroke: 5, cap: 1 }); return (c, t) => { const v = []; for (let i = 0; i < 45; i++) v.push(vec(i * 9, surf(i * 9, t))); c.drawPoints(0, v, p); }; },
  circles45: () => { const p = paint('#fff'); return (c, t) => { for (let i = 0; i < 45; i++) c.drawCircle(i * 9, surf(i * 9, t), 2 + (i % 3), p); }; },
  circles45path: () => { const p = paint('#fff'); return (c, t) => { const b = Skia.PathBuilder.Make(); for (let i = 0; i < 45; i++) b.addCircle(i * 9, surf(i * 9, t), 2 + (i % 3)); const w = b.build(); c.drawPath(w, p); w.dispose(); b.dispose(); }; },
  rain: () => { const p = paint('#fff'); return (c, t) => { for (let i = 0; i < 32; i++) c.drawRRect(Skia.RRectXY(Skia.XYWHRect(i * 13, surf(i * 13, t * 5), 1.1, 20), 0.55, 0.55), p); }; },
  rainpath: () => { const p = paint('#fff'); return (c, t) => { const b = Skia.PathBuilder.Make(); for (let i = 0; i < 32; i++) b.addRRect(Skia.RRectXY(Skia.XYWHRect(i * 13, surf(i * 13, t * 5), 1.1, 20), 0.55, 0.55)); const w = b.build(); c.drawPath(w, p); w.dispose(); b.dispose(); }; },
  tri: () => { const p = paint('rgba(255,200,150,0.5)', { grad: 300 }), s = Skia.Path.MakeFromSVGString('M -130 75 L 0 -150 L 130 75 Z'); return (c, t) => { c.translate(206, 300); c.drawPath(s, p); }; },
  tristroke: () => { const p = paint('rgba(255,200,150,0.5)', { stroke: 3 }), s = Skia.Path.MakeFromSVGString('M -130 75 L 0 -150 L 130 75 Z'); return (c, t) => { c.translate(206, 300); c.drawPath(s, p); }; },
  trail: () => { const p = paint('rgba(255,200,150,0.5)', { stroke: 10, blur: 8 }), s = Skia.Path.MakeFromSVGString('M -130 75 L 0 -150 L 60 75'); return (c, t) => { c.translate(206, 300); c.drawPath(s, p); }; },
};
export function Bench(props) {
  const { width, height } = useWindowDimensions();
  const time = useSharedValue(0);
  useFrameCallback((i) => { time.value += (i.timeSincePreviousFrame ?? 16) / 1000; });
  const draws = useMemo(() => (props.t ?? 'none').split(',').map((k) => tests[k]()), [props.t]);
  const rec = useMemo(() => Skia.PictureRecorder(), []);
  const old = useMemo(() => [], []);
  const picture = useDerivedValue(() => {
    const c = rec.beginRecording(Skia.XYWHRect(0, 0, width, height));
    for (const d of draws) { c.save(); d(c, time.value); c.restore(); }
    const p = rec.finishRecordingAsPicture();
    old.push(p); if (old.length > 3) old.shift().dispose();
    return p;
  });
  if (props.what) return <Proto {...props} />;
  return <View style={{ flex: 1, backgroundColor: '#234' }}><Canvas style={{ width, height }}><Picture picture={picture} /></Canvas></View>;
}
