import { finiteNumber } from '@/core/rules/numbers';

export const countOf = (value: unknown): number => finiteNumber(value) ?? 0;
