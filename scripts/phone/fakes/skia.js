// The canvas: it draws nothing and counts calls and reads of native objects, and what native code reads one by one out of lists:
// numbers and native objects, or plain objects, whose fields it has to look up by name.
const orAny = require('./orAny.js');
const types = require('@shopify/react-native-skia/lib/commonjs/skia/types');
const { count } = globalThis.__phone;

/** What native objects can do. */
const native = (methods, reads = {}) => {
  // Methods and getters sit on one prototype per kind, so an object is made without wrapping them
  // anew. `list` looks for this mark to tell native objects from plain ones.
  const proto = { __native: true };
  // Wraps a method or getter so that its use is counted. `__BY` is looked at here for methods
  // without an answer, so it has to be set before this module loads for them to be counted by
  // name.
  const note = (name, run) => {
    // A method without an answer only counts, so that it takes as little time as it can.
    if (!run && !globalThis.__BY)
      return () => {
        count.calls++;
      };
    // A plain function, as the methods read their fields from `this`. Seven named parameters are
    // passed on; an eighth would be lost.
    return function (a, b, c, d, e, f, g) {
      count.calls++;
      if (globalThis.__BY) count.by[name] = (count.by[name] || 0) + 1;
      return run?.call(this, a, b, c, d, e, f, g);
    };
  };
  for (const name in methods) proto[name] = note(name, methods[name]);
  // A read counts as a call, and goes by its name with a dot in front. Such a property has no
  // setter, which is why the objects keep their own data under other names, such as `_x`.
  for (const name in reads) Object.defineProperty(proto, name, { get: note(`.${name}`, reads[name]) });
  if (!proto.dispose) proto.dispose = note('dispose');
  return proto;
};
/**
 * Assigns the fields as they are, so none may have the name of a getter on the prototype:
 * assigning to that would throw.
 */
const make = (proto, own) => Object.assign(Object.create(proto), own);
/**
 * The first element decides for the whole list. Four plain { x, y } add 4 to `objects`, four
 * native points add 4 to `numbers`, and an array of 8 floats adds 8. A missing or empty list adds
 * nothing.
 */
const list = (all) => {
  if (all) count[typeof all[0] === 'object' && !all[0].__native ? 'objects' : 'numbers'] += all.length;
};
/**
 * The undefined answer matters: it makes `note` choose the version that only counts.
 */
const nothing = (names) => Object.fromEntries(names.split(' ').map((name) => [name, undefined]));
/**
 * For methods that chain: each gives back the object it was called on, and so needs a function
 * with its own `this`.
 */
const itself = (names) =>
  Object.fromEntries(
    names.split(' ').map((name) => [
      name,
      function () {
        return this;
      },
    ]),
  );

const RECT = native(
  {
    // Changes the rectangle in place, so everyone who holds it sees the new numbers.
    setXYWH(x, y, width, height) {
      this._x = x;
      this._y = y;
      this._w = width;
      this._h = height;
    },
  },
  {
    x() {
      return this._x;
    },
    y() {
      return this._y;
    },
    width() {
      return this._w;
    },
    height() {
      return this._h;
    },
  },
);
function Rect(x, y, w, h) {
  this._x = x;
  this._y = y;
  this._w = w;
  this._h = h;
}
// Has to be replaced before the first `new Rect`, because an object keeps the prototype it was
// made with.
Rect.prototype = RECT;
const newRect = (x, y, w, h) => new Rect(x, y, w, h);
const POINT = native(
  {},
  {
    x() {
      return this._x;
    },
    y() {
      return this._y;
    },
  },
);
function Point(x, y) {
  this._x = x;
  this._y = y;
}
// As with `Rect`, set before any point is made.
Point.prototype = POINT;
const newPoint = (x, y) => new Point(x, y);
const RRECT = native(
  {},
  {
    rect() {
      return this._rect;
    },
    rx() {
      return this._rx;
    },
    ry() {
      return this._ry;
    },
  },
);
/**
 * `set` is counted but stores nothing, so the reads keep giving the numbers the transform was made
 * with.
 */
const XFORM = native(
  { set() {} },
  {
    scos() {
      return this.a;
    },
    ssin() {
      return this.b;
    },
    tx() {
      return this.c;
    },
    ty() {
      return this.d;
    },
  },
);

const PLAIN = native({});
const plain = () => Object.create(PLAIN);
/**
 * The setters keep nothing, so a paint answers with the same half grey, full alpha and width 1
 * whatever it was given.
 */
const PAINT = native({
  ...nothing(
    'reset assign setAlphaf setAntiAlias setDither setBlendMode setColor setColorFilter setImageFilter setMaskFilter setPathEffect setShader setStrokeCap setStrokeJoin setStrokeMiter setStrokeWidth setStyle',
  ),
  copy: () => Object.create(PAINT),
  getColor: () => new Float32Array([0.5, 0.5, 0.5, 1]),
  getAlphaf: () => 1,
  getStrokeWidth: () => 1,
});

/**
 * A new rectangle for each call, so that a caller who changes it in place does not change
 * another's answer.
 */
const BOUNDS = () => newRect(0, 0, 100, 100);
const WAY =
  'moveTo lineTo rMoveTo rLineTo quadTo rQuadTo conicTo rConicTo cubicTo rCubicTo close arcToOval arcToRotated rArcTo arcToTangent addRect addOval addArc addRRect addCircle addPath setFillType setIsVolatile reset rewind offset transform simplify trim stroke dash op makeAsWinding';
/**
 * Keeps no geometry. Bounds, points and commands are fixed answers that do not depend on what was
 * added.
 */
const PATH = native({
  ...itself(WAY),
  // Counted here because the points come as a list, unlike the single numbers of the other path
  // methods.
  addPoly(points) {
    list(points);
    return this;
  },
  computeTightBounds: BOUNDS,
  computeBounds: BOUNDS,
  getBounds: BOUNDS,
  contains: () => true,
  copy: () => newPath(),
  build: () => newPath(),
  detach: () => newPath(),
  countPoints: () => 8,
  getPoint: () => newPoint(10, 10),
  getLastPt: () => newPoint(10, 10),
  isEmpty: () => false,
  equals: () => false,
  isInterpolatable: () => true,
  interpolate: () => newPath(),
  toCmds: () => [
    [0, 0, 0],
    [1, 10, 10],
  ],
  toSVGString: () => 'M0 0L10 10Z',
  isVolatile: () => false,
});
const newPath = () => Object.create(PATH);
/**
 * Changes are not kept either: `get` gives the identity, in a new array each time.
 */
const MATRIX = native({
  ...itself('concat translate scale skew rotate identity postTranslate postScale postSkew postRotate postConcat invert'),
  get: () => [1, 0, 0, 0, 1, 0, 0, 0, 1],
});
const IMAGE = native({
  width() {
    return this._w;
  },
  height() {
    return this._h;
  },
  getImageInfo() {
    return { width: this._w, height: this._h, colorType: 4, alphaType: types.AlphaType.Premul };
  },
  makeShaderOptions: plain,
  makeShaderCubic: plain,
  makeNonTextureImage() {
    return newImage(this._w, this._h);
  },
  // Four bytes for each pixel, all 150, alpha included. An `info` of 10 by 10 gives 400 bytes;
  // without one the size of the image is used.
  readPixels(_x, _y, info) {
    return new Uint8Array(4 * (info ? info.width * info.height : this._w * this._h)).fill(150);
  },
  encodeToBase64: () => 'AAAA',
  encodeToBytes: () => new Uint8Array(8),
  getNativeTextureUnstable: () => 1,
});
/**
 * Sizes become whole numbers of at least 1, so 0.3 by 20.6 makes an image of 1 by 21.
 */
const newImage = (_w, _h) => make(IMAGE, { _w: Math.max(1, Math.round(_w)), _h: Math.max(1, Math.round(_h)) });

const CANVAS = native({
  ...nothing(
    'drawImage drawImageRect drawImageCubic drawImageOptions drawImageNine drawImageRectCubic drawImageRectOptions drawPaint drawLine drawRect drawCircle drawVertices restoreToCount drawArc drawRRect drawDRRect drawOval drawPath drawText drawTextBlob saveLayer restore rotate scale skew translate drawColor clear clipPath clipRect clipRRect concat drawPicture',
  ),
  save: () => 1,
  getSaveCount: () => 1,
  // Points are counted one by one on top of the call itself, as are the lists of the other methods
  // here that pass theirs to `list`.
  drawPoints: (_, points) => list(points),
  drawGlyphs: (glyphs, positions) => {
    list(glyphs);
    list(positions);
  },
  drawPatch: (points, colours, texs) => {
    list(points);
    list(colours);
    list(texs);
  },
  // The colours are optional; `list` passes over them when they are not given.
  drawAtlas: (_, rects, places, __, ___, colours) => {
    list(rects);
    list(places);
    list(colours);
  },
  getTotalMatrix: () => Object.create(MATRIX),
  // Needs `info`, and gives pixels that are all zero.
  readPixels: (_x, _y, info) => new Uint8Array(4 * info.width * info.height),
});
/**
 * One canvas serves every recorder and surface, which works because it holds no state of its own.
 */
const canvas = Object.create(CANVAS);
const PICTURE = native({ makeShader: plain, serialize: () => new Uint8Array(4) });
const RECORDER = native({ beginRecording: () => canvas, finishRecordingAsPicture: () => Object.create(PICTURE) });
const SURFACE = native({
  getCanvas: () => canvas,
  flush() {},
  width() {
    return this._w;
  },
  height() {
    return this._h;
  },
  makeImageSnapshot(bounds) {
    // `_w` comes first because reading `width` on a native rectangle would count as a call the app
    // did not make. A plain object has no `_w` and is read by its ordinary names.
    return bounds ? newImage(bounds._w ?? bounds.width, bounds._h ?? bounds.height) : newImage(this._w, this._h);
  },
  getNativeTextureUnstable: () => 1,
});
const FONT = native({
  ...nothing('setEdging setEmbeddedBitmaps setHinting setLinearMetrics setScaleX setSkewX setEmbolden setSubpixel setTypeface'),
  // Kept, unlike the other settings, because all the measures below are worked out from it.
  setSize(size) {
    this._size = size;
  },
  getSize() {
    return this._size;
  },
  // Each letter is half the size wide. At size 20, 'abcd' is 40 wide and 20 high, with its top at
  // -14, above the baseline.
  measureText(text) {
    return newRect(0, -0.7 * this._size, 0.5 * this._size * text.length, this._size);
  },
  getTextWidth(text) {
    return 0.5 * this._size * text.length;
  },
  getGlyphWidths(glyphs) {
    list(glyphs);
    return Array.from(glyphs, () => 0.5 * this._size);
  },
  // One id for each code point, cut to its lowest 8 bits: 'A' is 65, and so is a letter 256 places
  // further on. `measureText` goes by `length` instead, so a sign outside the basic plane is one
  // glyph here but two letters wide there.
  getGlyphIDs: (text) => Array.from(text, (letter) => letter.codePointAt(0) & 255),
  getMetrics() {
    // Up is negative: size 20 gives an ascent of -19 and a descent of 5.
    return { ascent: -0.95 * this._size, descent: 0.25 * this._size, leading: 0, bounds: newRect(0, -this._size, this._size, this._size) };
  },
  getTypeface: plain,
});
const TYPEFACE = native({ getGlyphIDs: (text) => Array.from(text, (letter) => letter.codePointAt(0) & 255), getBounds: BOUNDS });
const EFFECT = native({
  // Uniforms count number by number, so a shader with 12 floats adds 12 each time it is made.
  makeShader(uniforms) {
    list(uniforms);
    return plain();
  },
  makeShaderWithChildren(uniforms) {
    list(uniforms);
    return plain();
  },
  getUniformCount: () => 0,
  getUniformFloatCount: () => 0,
  getUniform: () => ({ columns: 1, rows: 1, slot: 0, isInteger: false }),
  getUniformName: () => '',
  source: () => '',
});
const CONTOUR = native({
  length: () => 300,
  // The contour is a level line: at distance 120 the point is (120, 50) and the direction (1, 0).
  // The distance is not held within the length.
  getPosTan: (d) => [newPoint(d, 50), newPoint(1, 0)],
  getSegment: () => newPath(),
  isClosed: () => true,
});
const CONTOURS = native({
  next() {
    // Counts down and then gives null, which is what ends a loop over the contours.
    return this._left-- > 0 ? Object.create(CONTOUR) : null;
  },
});
const PARAGRAPH = native({
  layout() {},
  paint() {},
  getHeight: () => 20,
  getMaxWidth: () => 100,
  getMinIntrinsicWidth: () => 100,
  getMaxIntrinsicWidth: () => 100,
  getLongestLine: () => 100,
  getLineMetrics: () => [
    { baseline: 15, ascent: 15, descent: 4, height: 20, width: 100, left: 0, lineNumber: 0, startIndex: 0, endIndex: 1 },
  ],
  getRectsForRange: () => [BOUNDS()],
  getRectsForPlaceholders: () => [],
  getGlyphPositionAtCoordinate: () => 0,
});
const PARAGRAPHS = native({ ...itself('pushStyle pop addText addPlaceholder reset'), build: () => Object.create(PARAGRAPH) });

/**
 * Parsed colours by the text they were given as, so that each text is taken apart only once.
 * Entries are not removed.
 */
const colours = new Map();
const NAMES = { white: '#fff', black: '#000', transparent: '#0000', red: '#f00' };
/**
 * Gives red, green, blue and alpha from 0 to 1. A number holds alpha in its highest byte:
 * 0xff336699 becomes 0.2, 0.4, 0.6 and 1. Anything that is neither text nor number is taken as a
 * list of channels.
 */
function colour(given) {
  if (typeof given !== 'string')
    return typeof given === 'number'
      ? new Float32Array([((given >> 16) & 255) / 255, ((given >> 8) & 255) / 255, (given & 255) / 255, (given >>> 24) / 255])
      : new Float32Array(given);
  let known = colours.get(given);
  if (!known) {
    const text = NAMES[given] || given;
    // Takes the numbers out of forms like 'rgba(255, 0, 0, 0.5)', which becomes 1, 0, 0 and 0.5. A
    // name that `NAMES` lacks has no digits and ends up as opaque black.
    const parts = text.match(/-?[\d.]+%?/g) || [0, 0, 0];
    if (text[0] === '#') {
      // Short forms have each digit doubled: '#f00' becomes 'ff0000', and '#0000' becomes eight
      // zeros with alpha 0. Where the alpha digits are left out, alpha is 1.
      const wide = text.length < 6 ? [...text.slice(1)].map((c) => c + c).join('') : text.slice(1);
      known = [0, 2, 4, 6].map((i) => (i < wide.length ? Number.parseInt(wide.slice(i, i + 2), 16) / 255 : 1));
    } else known = [parts[0] / 255, parts[1] / 255, parts[2] / 255, parts[3] === undefined ? 1 : Number.parseFloat(parts[3])];
    colours.set(given, known);
  }
  // A new array each time, so that a caller who writes into it leaves the remembered colour alone.
  return new Float32Array(known);
}

const factory = (methods) => native(methods);
/**
 * For factories whose products are only passed around: each method named gives a bare native
 * object.
 */
const plainly = (names) => factory(Object.fromEntries(names.split(' ').map((name) => [name, plain])));
const Skia = native({
  Point: newPoint,
  XYWHRect: newRect,
  RRectXY: (_rect, _rx, _ry) => make(RRECT, { _rect, _rx, _ry }),
  RSXform: (a, b, c, d) => make(XFORM, { a, b, c, d }),
  // The scale and angle become the two fields behind `scos` and `ssin`: scale 2 at angle 0 gives 2
  // and 0. Further arguments are ignored.
  RSXformFromRadians: (s, r, c, d) => make(XFORM, { a: s * Math.cos(r), b: s * Math.sin(r), c, d }),
  Color: colour,
  // One contour for each iterator, whatever path it is asked about.
  ContourMeasureIter: () => make(CONTOURS, { _left: 1 }),
  Paint: () => Object.create(PAINT),
  PictureRecorder: () => Object.create(RECORDER),
  Matrix: () => Object.create(MATRIX),
  Font: (_, size = 14) => make(FONT, { _size: size }),
  // Lists that are left out count nothing.
  MakeVertices(_, positions, texs, inks, indices) {
    list(positions);
    list(texs);
    list(inks);
    list(indices);
    return plain();
  },
});
const newPathFrom = () => newPath();
// Assigned afterwards as ordinary fields, so reading `Skia.Path` is not counted, while calling a
// method on it is.
Object.assign(Skia, {
  Picture: factory({ MakePicture: () => Object.create(PICTURE) }),
  Path: factory({
    ...Object.fromEntries(
      'Make MakeFromSVGString MakeFromOp MakeFromCmds MakeFromText Rect Oval Circle RRect Line Polygon Stroke Trim Simplify Dash AsWinding Interpolate'
        .split(' ')
        .map((name) => [name, newPathFrom]),
    ),
  }),
  PathBuilder: factory({ Make: newPathFrom, MakeFromPath: newPathFrom }),
  ColorFilter: plainly('MakeMatrix MakeBlend MakeCompose MakeLerp MakeLinearToSRGBGamma MakeSRGBToLinearGamma MakeLumaColorFilter'),
  Typeface: factory({ MakeFreeTypeFaceFromData: () => Object.create(TYPEFACE) }),
  TypefaceFontProvider: factory({
    Make: () =>
      make(native({ registerFont() {}, matchFamilyStyle: () => Object.create(TYPEFACE), countFamilies: () => 1, getFamilyName: () => '' })),
  }),
  FontMgr: factory({
    System: () => make(native({ matchFamilyStyle: () => Object.create(TYPEFACE), countFamilies: () => 1, getFamilyName: () => '' })),
  }),
  MaskFilter: plainly('MakeBlur'),
  RuntimeEffect: factory({ Make: () => Object.create(EFFECT) }),
  ImageFilter: plainly(
    'MakeBlur MakeColorFilter MakeCompose MakeDilate MakeDisplacementMap MakeDropShadow MakeDropShadowOnly MakeErode MakeOffset MakeBlend MakeShader MakeMatrixTransform MakeCrop MakeEmpty MakeImage MakeMerge MakePicture MakeTile',
  ),
  Shader: plainly(
    'MakeLinearGradient MakeRadialGradient MakeTwoPointConicalGradient MakeSweepGradient MakeTurbulence MakeFractalNoise MakeBlend MakeColor',
  ),
  PathEffect: plainly('MakeCorner MakeDash MakeDiscrete MakeCompose MakeSum MakePath1D MakePath2D MakeLine2D'),
  Data: factory({ fromURI: () => Promise.resolve(plain()), fromBytes: plain, fromBase64: plain }),
  Image: factory({
    // Data from `loadData` carries the size of its asset in `_w` and `_h`; other data makes an
    // image of 512 by 512.
    MakeImageFromEncoded: (data) => newImage(data._w || 512, data._h || 512),
    MakeImage: (info) => newImage(info.width, info.height),
    MakeImageFromNativeBuffer: () => newImage(64, 64),
  }),
  TextBlob: plainly('MakeFromText MakeFromGlyphs MakeFromRSXform MakeFromRSXformGlyphs'),
  Surface: factory({
    Make: (_w, _h) => make(SURFACE, { _w, _h }),
    MakeOffscreen: (_w, _h) => make(SURFACE, { _w, _h }),
  }),
  ParagraphBuilder: factory({ Make: () => Object.create(PARAGRAPHS) }),
  NativeBuffer: factory({ MakeFromImage: () => 1, Release() {} }),
});

/**
 * Asset ids start at 1 and the list at 0. An unknown id gets a size of 512 by 512.
 */
const sizeOf = (id) => globalThis.__assets[id - 1] || { width: 512, height: 512 };
const host = { __host: true };
const api = {
  ...types,
  __esModule: true,
  Skia,
  // `read` runs in a later microtask, so callers see it answer asynchronously, and an error in it
  // rejects the promise.
  loadData: (source, read) => Promise.resolve().then(() => read(make(PLAIN, { _w: sizeOf(source).width, _h: sizeOf(source).height }))),
  // One argument serves for both axes: `vec(5)` is (5, 5).
  vec: (x = 0, y = x) => newPoint(x, y),
  point: newPoint,
  rect: newRect,
  rrect: (_rect, _rx, _ry) => make(RRECT, { _rect, _rx, _ry }),
};
for (const name of [
  'Canvas',
  'Picture',
  'Group',
  'Circle',
  'Rect',
  'Path',
  'Fill',
  'Image',
  'RoundedRect',
  'LinearGradient',
  'RadialGradient',
  'Shader',
  'ImageShader',
  'BlurMask',
  'Blur',
  'Paint',
  'Text',
  'Line',
  'Oval',
  'Mask',
  'Atlas',
  'Vertices',
  'Box',
  'BoxShadow',
  'SweepGradient',
  'Points',
  'ColorMatrix',
  'Glyphs',
  'Shadow',
  'Blend',
  'BlendColor',
  'DashPathEffect',
  'Turbulence',
  'FractalNoise',
  'BackdropBlur',
])
  api[name] = host;
module.exports = orAny(api);
