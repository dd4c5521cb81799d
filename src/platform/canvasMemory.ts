import type { CanvasKit } from 'canvaskit-wasm';

/**
 * Frees what React Native Skia leaves behind in a browser. On the phone its objects are freed as garbage.
 *
 * CanvasKit keeps every paint and path that nobody deletes, and the library makes two paints for each thing it draws, at
 * every frame. Of a canvas that has gone, it keeps the graphics context and the last picture, with all images in it.
 */
export function freeCanvasMemory(canvasKit: CanvasKit) {
  freeUnusedPaints(canvasKit as unknown as PaintClasses);
  freeClosedCanvases(canvasKit);
}

type Handle = { isDeleted(): boolean; delete(): void };
type HandleClass = { new (...args: never[]): Handle; prototype: { copy(): Handle } };
type PaintClasses = Record<'Paint' | 'PathBuilder', HandleClass>;

function freeUnusedPaints(canvasKit: PaintClasses) {
  const unused = new FinalizationRegistry<Handle>((twin) => {
    if (!twin.isDeleted()) twin.delete();
  });
  const watch = (handle: Handle) => {
    // The twin stands for the same memory, without keeping the handle itself alive.
    unused.register(handle, Object.create(Object.getPrototypeOf(handle), Object.getOwnPropertyDescriptors(handle)));
    return handle;
  };
  for (const name of ['Paint', 'PathBuilder'] as const) {
    canvasKit[name] = new Proxy(canvasKit[name], { construct: (target, args) => watch(Reflect.construct(target, args)) });
  }
  const { copy } = canvasKit.Paint.prototype;
  canvasKit.Paint.prototype.copy = function (this: Handle) {
    return watch(copy.call(this));
  };
}

function freeClosedCanvases(canvasKit: CanvasKit) {
  const makeSurface = canvasKit.MakeWebGLCanvasSurface.bind(canvasKit);
  const closers = new WeakMap<HTMLCanvasElement, () => void>();

  canvasKit.MakeWebGLCanvasSurface = (canvas, colorSpace, options) => {
    if (!(canvas instanceof HTMLCanvasElement)) return makeSurface(canvas, colorSpace, options);
    closers.get(canvas)?.(); // a canvas that changes its size gets a new surface
    const context = canvasKit.GetWebGLContext(canvas, options);
    const graphics = context && canvasKit.MakeWebGLContext(context);
    const surface =
      graphics && canvasKit.MakeOnScreenGLSurface(graphics, canvas.width, canvas.height, colorSpace ?? canvasKit.ColorSpace.SRGB);
    if (!surface) return makeSurface(canvas, colorSpace, options);

    const deleteSurface = surface.delete.bind(surface);
    const close = () => {
      closers.delete(canvas);
      deleteSurface();
      graphics.releaseResourcesAndAbandonContext();
      graphics.delete();
      canvasKit.deleteContext(context);
    };
    closers.set(canvas, close);
    canvas.style.visibility = '';
    surface.delete = () => {
      if (surface.isDeleted()) return;
      close();
      canvas.style.visibility = 'hidden'; // while its screen fades away, a browser would show a broken picture
      forgetGoneViews();
    };
    return surface;
  };
}

type View = { measureInWindow(found: () => void): void };

/** The library keeps a list of all views that ever were, each with its last picture. */
function forgetGoneViews() {
  const { views } = (globalThis as unknown as { SkiaViewApi: { views: Record<string, View> } }).SkiaViewApi;
  for (const [id, view] of Object.entries(views)) {
    let found = false;
    view.measureInWindow(() => {
      found = true;
    });
    if (!found) views[id] = GONE;
  }
}

/** Takes a late picture without keeping it. */
const GONE = { measureInWindow() {}, setPicture() {}, redraw() {}, getSize: () => ({ width: 0, height: 0 }) };
