import { displayTextsOf } from '@/core/rules/answers';
import { isFilled } from '@/core/rules/words';

/** What a list holds as texts to show, each once. */
export const distinctTextsOf = (list: unknown): string[] => [...new Set(displayTextsOf(list).filter(isFilled))];
