import { isRecord, listOf, text, type Loose } from '@/core/base/readers';
import { finiteNumber } from '@/core/rules/numbers';

export const recordsOf = (list: unknown): Loose[] => listOf(list).filter(isRecord);

export const textsOf = (list: unknown): string[] => listOf(list).flatMap((item) => text(item) ?? []);

export const countOf = (value: unknown): number => finiteNumber(value) ?? 0;
