import type * as native from './blur';

export const blursBehind: typeof native.blursBehind = true;
