export type ChartPoint = {
  value: number;
  /** The caption under the point or bar. */
  label?: string;
  /** The colour of this one bar. */
  color?: string;
};

export type Place = { x: number; y: number };

/** Leaves and reaches every point level, so that a curve never swings beyond what was measured. */
export const smoothPath = (places: Place[]): string =>
  places
    .map(({ x, y }, index) => {
      const from = places[index - 1];
      if (!from) return `M${x} ${y}`;
      const middle = (from.x + x) / 2;
      return `C${middle} ${from.y} ${middle} ${y} ${x} ${y}`;
    })
    .join(' ');

/**
 * Where the values of a trend lie in a frame. The scale always holds 0 and 1, unless `leastSpan` is given: for what never
 * comes near 0, such as a temperature, it lies around the values and spans at least that much.
 */
export function placesOf(
  values: number[],
  frame: { x: number; y: number; width: number; height: number },
  leastSpan?: number,
): Place[] {
  const [lowest, highest] = [Math.min(...values), Math.max(...values)];
  const middle = (lowest + highest) / 2;
  const [bottom, top] = leastSpan
    ? [Math.min(lowest, middle - leastSpan / 2), Math.max(highest, middle + leastSpan / 2)]
    : [Math.min(0, lowest), Math.max(1, highest)];
  return values.map((value, index) => ({
    x: frame.x + (values.length > 1 ? index / (values.length - 1) : 0.5) * frame.width,
    y: frame.y + (1 - (value - bottom) / (top - bottom)) * frame.height,
  }));
}

/** What a chart says to those who don't see it. */
export const chartWords = (points: ChartPoint[]): string =>
  points.length > 0 ? points.map(({ value, label }) => (label ? `${label}: ${value}` : value)).join(', ') : 'No data';
