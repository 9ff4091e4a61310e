import { displayTextsOf } from '@/core/rules/answers';

/** What a list holds as texts to show, each once. */
export const distinctTextsOf = (list: unknown): string[] => [...new Set(displayTextsOf(list))];
