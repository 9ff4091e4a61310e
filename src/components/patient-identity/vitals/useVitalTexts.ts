import { useState } from 'react';

type Texts<Name extends string> = Partial<Record<Name, string>>;

interface Held<Name extends string> {
  texts: Texts<Name>;
  /** Those that a sensor has filled and nobody has touched since. */
  sensed: string[];
  bleToken?: string;
}

export type VitalTexts<Name extends string> = ReturnType<typeof useVitalTexts<Name>>;

/** The texts of a vitals form, and the hardware token for as long as what the sensors measured stands unchanged. */
export function useVitalTexts<Name extends string>() {
  const [held, setHeld] = useState<Held<Name>>({ texts: {}, sensed: [] });

  const type = (name: Name, text: string) =>
    setHeld(({ texts, sensed, bleToken }) => ({
      texts: { ...texts, [name]: text },
      sensed: sensed.filter((other) => other !== name),
      bleToken: sensed.includes(name) ? undefined : bleToken,
    }));

  const fill = (measured: Texts<Name>, bleToken: string | undefined) => {
    const filled = Object.entries(measured).filter(([, text]) => text);
    // A reading for which the form has no field vouches for nothing in it.
    if (!filled.length) return;
    setHeld(({ texts, sensed }) => ({
      texts: { ...texts, ...Object.fromEntries(filled) },
      sensed: [...sensed, ...filled.map(([name]) => name)],
      bleToken,
    }));
  };

  const clear = () => setHeld({ texts: {}, sensed: [] });
  return { texts: held.texts, bleToken: held.bleToken, type, fill, clear };
}
