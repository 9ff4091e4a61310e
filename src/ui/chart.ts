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

/** Where the values of a trend lie in a frame. The scale always holds 0 and 1. */
export function placesOf(values: number[], frame: { x: number; y: number; width: number; height: number }): Place[] {
  const top = Math.max(1, ...values);
  const bottom = Math.min(0, ...values);
  return values.map((value, index) => ({
    x: frame.x + (values.length > 1 ? index / (values.length - 1) : 0.5) * frame.width,
    y: frame.y + (1 - (value - bottom) / (top - bottom)) * frame.height,
  }));
}

/** What a chart says to those who don't see it. */
export const chartWords = (points: ChartPoint[]): string =>
  points.length > 0 ? points.map(({ value, label }) => (label ? `${label}: ${value}` : value)).join(', ') : 'No data';
