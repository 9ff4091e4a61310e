import { toDisplayText } from '@/core/rules/words';

/** What a list holds as texts to show, each once. What is no list holds nothing. */
export const texts = (list: unknown): string[] =>
  Array.isArray(list) ? [...new Set(list.map(toDisplayText).filter((shown) => shown.trim()))] : [];
