import { useState } from 'react';

/** Stored settings with what the person has changed in them. The changes go when the settings are read anew. */
export function useEdits<Settings extends object>(stored: Settings, readAt: number | null) {
  const [edits, setEdits] = useState<{ readAt: number | null; changed: Partial<Settings> }>({ readAt, changed: {} });
  const changed = edits.readAt === readAt ? edits.changed : {};
  const change = (more: Partial<Settings>) => setEdits({ readAt, changed: { ...changed, ...more } });
  const shown: Settings = { ...stored, ...changed };
  return [shown, change] as const;
}
