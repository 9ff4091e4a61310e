import { Inter_400Regular } from '@expo-google-fonts/inter/400Regular';
import { Inter_500Medium } from '@expo-google-fonts/inter/500Medium';
import { Inter_600SemiBold } from '@expo-google-fonts/inter/600SemiBold';
import { Inter_700Bold } from '@expo-google-fonts/inter/700Bold';
import { Inter_800ExtraBold } from '@expo-google-fonts/inter/800ExtraBold';

import type * as native from './fonts';

const FACES = { Inter_400Regular, Inter_500Medium, Inter_600SemiBold, Inter_700Bold, Inter_800ExtraBold };

/** The browser fetches a face when a text first asks for it; until then the text shows in another. */
export const addFonts: typeof native.addFonts = () => {
  if (!globalThis.FontFace) return;
  for (const [name, address] of Object.entries(FACES)) {
    document.fonts.add(new FontFace(name, `url(${address})`, { display: 'swap' }));
  }
};

export const familyOf: typeof native.familyOf = (face) => `${face}, sans-serif`;
