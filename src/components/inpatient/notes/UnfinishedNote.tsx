import { Card } from '@/ui/Card';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { useAction } from '@/ui/sending/useAction';
import { Text } from '@/ui/Text';

import { BLANK_TEXTS, paragraphs } from './round';
import type { Composer } from './useComposer';

interface UnfinishedNoteProps {
  composer: Composer;
  record: (addendum: string) => Promise<unknown>;
  refresh: () => unknown;
}

/** What somebody was writing when a colleague ended the stay: its record takes addenda only. */
export function UnfinishedNote({ composer: { texts, setTexts, sendAll }, record, refresh }: UnfinishedNoteProps) {
  const { run, busy } = useAction();
  const { signature: _, ...written } = texts;
  const words = paragraphs(...Object.values(written).map((text) => text.trim()));
  const save = () =>
    run('save', () => sendAll(() => record(words)), {
      ok: 'Timestamped addendum saved',
      fail: 'Could not save addendum',
      refresh,
    });
  return (
    !!words && (
      <Card title="Your note was not recorded" gap="sm">
        <Text muted>The stay has ended, or takes no notes. What you wrote can still be added to its record.</Text>
        <Text>{words}</Text>
        <SmallButtons
          buttons={[
            { label: 'Save as addendum', variant: 'primary', loading: busy(), onPress: save },
            { label: 'Discard', variant: 'ghost', disabled: busy(), onPress: () => setTexts(BLANK_TEXTS) },
          ]}
        />
      </Card>
    )
  );
}
