import { fieldsOf, listOf, type Loose } from '@/core/base/readers';
import { firstStr, toDisplayText } from '@/core/rules/words';

/** The entries of a list, each as its fields. */
export const rowsOf = (list: unknown): Loose[] => listOf(list).map(fieldsOf);

/** A field in words, whatever form it has; empty without any. */
export const textOf = (value: unknown): string => firstStr(value) ?? toDisplayText(value).trim();

export const textsOf = (list: unknown): string[] => listOf(list).map(textOf).filter(Boolean);

/** What an imaging order asks for. */
export const studiesOf = ({ studies, modality }: Loose): string | undefined =>
  firstStr(
    rowsOf(studies).map(({ studyName, name }) => firstStr(studyName, name)),
    modality,
  );
