import { createContext, type PropsWithChildren, use } from 'react';

const SubjectName = createContext<string | undefined>(undefined);
const SheetSubject = createContext<string | undefined>(undefined);

type SubjectProps = PropsWithChildren<{
  name?: string;
  /** Sheets within may lie over the name, and don't say it themselves: it stands under their title. */
  inSheets?: boolean;
}>;

/**
 * Around what is about one patient, order or facility: late words of everything within begin with its name, since by
 * then another one may be on show.
 */
export const Subject = ({ name, inSheets = false, children }: SubjectProps) => (
  <SubjectName value={name}>
    <SheetSubject value={inSheets ? name : undefined}>{children}</SheetSubject>
  </SubjectName>
);

export const useSubjectName = (): string | undefined => use(SubjectName);

export const useSheetSubject = (): string | undefined => use(SheetSubject);
