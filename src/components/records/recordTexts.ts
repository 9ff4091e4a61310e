import type { Loose } from '@/core/base/readers';
import { displayTextsOf, recordsOf } from '@/core/rules/answers';
import { firstStr, isFilled, toDisplayText } from '@/core/rules/words';

/** A field in words, whatever form it has; empty without any. */
export const textOf = (value: unknown): string => firstStr(value) ?? toDisplayText(value).trim();

/** Allergies and conditions, also where a server sends them as one text: none may be missed. */
export const notedOf = (value: unknown): string[] => (isFilled(value) ? [value] : displayTextsOf(value));

/** What an imaging order asks for. */
export const studiesOf = ({ studies, modality }: Loose): string | undefined =>
  firstStr(
    recordsOf(studies).map(({ studyName, name }) => firstStr(studyName, name)),
    modality,
  );
