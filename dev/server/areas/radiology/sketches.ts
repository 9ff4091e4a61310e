/** Radiographs of nobody, made of soft ovals and waves. */

/** In pixels. */
export const SIDE = 320;

/** How bright a point is, from 0 to 1. Across and down both run from -1 to 1. */
type Sketch = (x: number, y: number) => number;

const clamp = (value: number) => Math.min(1, Math.max(0, value));

/** 1 inside, fading to 0 at the rim; the sharper, the narrower the fade. */
const oval =
  (middleX: number, middleY: number, halfWidth: number, halfHeight: number, sharpness = 6): Sketch =>
  (x, y) =>
    clamp((1 - Math.hypot((x - middleX) / halfWidth, (y - middleY) / halfHeight)) * sharpness);

/** Thin bright lines, one for each whole number. */
const stripes = (place: number) => Math.sin(place * Math.PI) ** 4;

const trunk = oval(0, 0.5, 0.95, 1.4);
const shoulders = oval(0, -0.5, 1.3, 0.36, 3);
const neck = oval(0, -0.9, 0.3, 0.5, 3);
const lung = oval(0.39, 0.2, 0.38, 0.95);
const diaphragm = oval(0.36, 0.95, 0.55, 0.48, 9);
const heart = oval(0.13, 0.33, 0.42, 0.36, 8);

const chest: Sketch = (x, y) => {
  const side = Math.abs(x);
  const body = Math.max(trunk(x, y), shoulders(x, y), neck(x, y));
  const dense = Math.max(heart(x, y), diaphragm(side, y));
  const air = lung(side, y) * (1 - dense);
  const ribs = lung(side, y) * stripes((y + 0.25 * side - 0.9 * side ** 2) * 6);
  const collarbone = clamp(1 - Math.abs(y + 0.5 + 0.22 * side) * 28) * clamp((0.8 - side) * 8);
  const spine = clamp((0.1 - side) * 20) * (1 - 0.3 * stripes(y * 9));
  return body * (0.5 + 0.16 * dense - 0.4 * air + 0.17 * ribs * (1 - 0.7 * dense) + 0.16 * collarbone + 0.16 * spine);
};

const outline = oval(-1, 0, 1.6, 0.88, 14);
const gland = oval(-0.2, 0, 0.75, 0.55, 1.2);
const muscle = oval(-1.1, 0, 0.35, 0.7, 3);

const breast: Sketch = (x, y) => {
  const strands = stripes(Math.atan2(y, 0.7 - x) * 7 + 0.5 * Math.sin(x * 9 + y * 5) + 0.3 * Math.sin(y * 23 - x * 13));
  return outline(x, y) * (0.24 + gland(x, y) * (0.26 + 0.2 * strands) + 0.04 * strands + 0.3 * muscle(x, y));
};

const SKETCHES: Record<string, Sketch> = { chest, breast };

/** A byte of grey for each pixel, line by line. */
export function sketchOf(name: string): Buffer | undefined {
  const sketch = SKETCHES[name];
  if (!sketch) return undefined;
  const at = (pixel: number) => (2 * pixel) / SIDE - 1;
  const grey = (place: number) => 255 * clamp(sketch(at(place % SIDE), at(Math.floor(place / SIDE))));
  return Buffer.from(Array.from({ length: SIDE * SIDE }, (_, place) => grey(place)));
}
