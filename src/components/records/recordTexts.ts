import type { Loose } from '@/core/base/readers';
import { recordsOf } from '@/core/rules/answers';
import { firstStr, toDisplayText } from '@/core/rules/words';

/** A field in words, whatever form it has; empty without any. */
export const textOf = (value: unknown): string => firstStr(value) ?? toDisplayText(value).trim();

/** What an imaging order asks for. */
export const studiesOf = ({ studies, modality }: Loose): string | undefined =>
  firstStr(
    recordsOf(studies).map(({ studyName, name }) => firstStr(studyName, name)),
    modality,
  );
