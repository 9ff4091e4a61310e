import type { VitalName } from '@/core/rules/clinical/vitalSigns';

import type { TypedVitals } from './typedVitals';

/** The texts of a vitals form, and the hardware token for as long as what the sensors measured stands unchanged. */
export interface VitalTexts {
  texts: TypedVitals;
  /** Those that a sensor has filled and nobody has touched since. */
  sensed: string[];
  bleToken?: string;
}

export const NO_VITAL_TEXTS = { texts: {}, sensed: [] };

export const withTyped = (held: VitalTexts, name: VitalName, text: string): VitalTexts => ({
  texts: { ...held.texts, [name]: text },
  sensed: held.sensed.filter((other) => other !== name),
  bleToken: held.sensed.includes(name) ? undefined : held.bleToken,
});

export function withSensed(held: VitalTexts, measured: TypedVitals, bleToken: string | undefined): VitalTexts {
  const filled = Object.entries(measured).filter(([, text]) => text);
  // A reading for which the form has no field vouches for nothing in it.
  if (!filled.length) return held;
  return {
    texts: { ...held.texts, ...Object.fromEntries(filled) },
    sensed: [...held.sensed, ...filled.map(([name]) => name)],
    bleToken,
  };
}

/** What has been typed, not measured, since these texts were sent. */
export function typedSince(held: VitalTexts, sent: TypedVitals): VitalTexts {
  const since = Object.entries(held.texts).filter(
    ([name, text]) => text !== sent[name as VitalName] && !held.sensed.includes(name),
  );
  return { ...NO_VITAL_TEXTS, texts: Object.fromEntries(since) };
}
