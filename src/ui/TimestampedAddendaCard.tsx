import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { formatDateTime, toDate } from '@/core/rules/time';
import { firstStr, titleCase, toDisplayText } from '@/core/rules/words';
import { useAuthStore } from '@/core/session/authStore';
import { isBy } from '@/core/session/sessionUser';
import { Button } from './Button';
import { Card } from './Card';
import { CardTitle } from './CardTitle';
import { Input } from './fields/Input';
import { StatusBadge } from './StatusBadge';
import { Text } from './Text';
import { useTheme } from './theme';
import { useAction } from './sending/useAction';
import { useAttempt } from './sending/useAttempt';
import { timesIn, withoutSent } from './sending/useDraft';
import { useKept } from './sending/useKept';

/** An addendum as the areas' records hold it; each has some of these. */
export type RecordAddendum = {
  addendumId?: unknown;
  id?: unknown;
  timestamp?: unknown;
  createdAt?: unknown;
  authorId?: unknown;
  authorName?: unknown;
  createdByName?: unknown;
  authorRole?: unknown;
  noteType?: unknown;
  content?: unknown;
  text?: unknown;
};

export type TimestampedAddendaCardProps = {
  title?: string;
  addendums?: readonly RecordAddendum[] | null;
  /** False while the older ones may still be missing. */
  isRead?: boolean;
  canAdd?: boolean;
  /** Which record, such as `pregnancy 7`: what was typed for it and not yet saved is there again later. */
  subject?: string;
  /** Saves the text. */
  onSubmit: (text: string) => Promise<unknown>;
  /** Reads `addendums` again. */
  refresh?: () => unknown;
  emptyText?: string;
  placeholder?: string;
};

/** What was added to a record that itself is never edited, oldest first. */
export function TimestampedAddendaCard({
  title = 'Timestamped Addenda',
  addendums,
  isRead = !!addendums,
  canAdd = true,
  subject,
  onSubmit,
  refresh,
  emptyText = 'No timestamped addenda recorded yet.',
  placeholder = 'Append a timestamped addendum (original record remains unchanged)…',
}: TimestampedAddendaCardProps) {
  const { color, radii, fontFamily } = useTheme();
  const { run, busy } = useAction();
  const entries = Array.isArray(addendums) ? addendums.map(readAddendum).sort((a, b) => a.time - b.time) : [];
  const place = subject && `addendum ${subject}`;
  const [typed, setTyped] = useKept(place, '');
  const [open, setOpen] = useState(typed !== '');

  const keep = (text: string) => {
    setOpen(text !== '');
    setTyped(text);
  };
  const close = () => keep('');
  const me = useAuthStore(({ user }) => user);
  // A colleague's equal words say nothing about whether these have arrived.
  const own = entries.map((entry) => isBy(me, entry) && entry.body);
  const attempt = useAttempt<string>(
    place,
    (text) => (isRead ? timesIn(own, text) : undefined),
    (sent) => keep(withoutSent(typed, sent, '')),
  );
  const send = async () => {
    await attempt.send(typed, () => onSubmit(typed.trim()));
    // What was typed since is not what was sent.
    setTyped((now) => (now === typed ? '' : now));
  };
  const save = () =>
    run('save', send, {
      check: () => !typed.trim() && 'Enter addendum text before saving',
      ok: 'Timestamped addendum saved',
      fail: 'Could not save addendum',
      then: () => setOpen(false),
      refresh,
    });

  return (
    <Card>
      <View style={styles.header}>
        <CardTitle text={title} isHeading style={styles.title} />
        <View style={styles.tools}>
          {entries.length > 0 && (
            <StatusBadge status="active" label={String(entries.length)} dot={false} style={styles.count} />
          )}
          {canAdd && !open && (
            <Button
              label="+ Add Addendum"
              onPress={() => setOpen(true)}
              variant="outline"
              size="sm"
              fullWidth={false}
            />
          )}
        </View>
      </View>

      {entries.length === 0 && (
        <Text variant="caption" muted>
          {emptyText}
        </Text>
      )}
      <View style={styles.list}>
        {entries.map(({ key, author, kind, when, body }, index) => (
          <View
            key={key ?? `add-${index}`}
            style={[
              styles.entry,
              { backgroundColor: color.surfaceAlt, borderRadius: radii.md, borderLeftColor: color.primary },
            ]}
          >
            <View style={styles.entryHead}>
              <Text variant="caption" style={[styles.author, { fontFamily: fontFamily.semibold }]}>
                {author}
              </Text>
              <StatusBadge status="active" label={kind} dot={false} />
            </View>
            {!!when && (
              <Text variant="caption" subtle>
                {when}
              </Text>
            )}
            <Text style={styles.body}>{body}</Text>
          </View>
        ))}
      </View>

      {canAdd && open && (
        <View style={[styles.editor, { borderTopColor: color.divider }]}>
          <Text variant="caption" muted>
            Appends a new immutable, timestamped addendum to this clinical record.
          </Text>
          <Input multiline editable={!busy()} value={typed} onChangeText={setTyped} placeholder={placeholder} />
          <View style={styles.buttons}>
            <Button
              label="Cancel"
              onPress={close}
              variant="ghost"
              size="sm"
              disabled={busy()}
              style={{ flex: 1, minWidth: 110 }}
            />
            <Button
              label="Save Addendum"
              onPress={save}
              size="sm"
              loading={busy()}
              style={{ flex: 1, minWidth: 130 }}
            />
          </View>
        </View>
      )}
    </Card>
  );
}

function readAddendum(entry: RecordAddendum) {
  const when = [entry.timestamp, entry.createdAt].map(toDate).find(Boolean);
  const role = titleCase(firstStr(entry.authorRole));
  const authorName = firstStr(entry.authorName, entry.createdByName);
  return {
    key: firstStr(entry.addendumId, entry.id),
    time: when?.getTime() ?? 0,
    when: formatDateTime(when),
    author: (authorName ?? 'Clinician') + (role && ` · ${role}`),
    authorId: firstStr(entry.authorId),
    authorName,
    kind: titleCase(firstStr(entry.noteType)) || 'Addendum',
    body: toDisplayText(entry.content ?? entry.text),
  };
}

const styles = StyleSheet.create({
  header: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 8,
    marginBottom: 10,
  },
  title: { flexShrink: 1 },
  tools: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  count: { alignSelf: 'center' },
  list: { gap: 10 },
  entry: { borderLeftWidth: 3, padding: 10, gap: 4 },
  entryHead: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 6,
  },
  author: { flexShrink: 1 },
  body: { marginTop: 2 },
  editor: { gap: 10, borderTopWidth: 1, marginTop: 12, paddingTop: 12 },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
});
