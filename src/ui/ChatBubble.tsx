import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { openLink } from '@/platform/links';
import { Pressable } from './Pressable';
import { Text } from './Text';
import { useTheme } from './theme';

export type ChatAttachment = {
  id: string;
  name: string;
  /** The media type. */
  type?: string;
  uri?: string;
  isVoiceNote?: boolean;
  /** Seconds. */
  duration?: number;
  /** Loudness samples, as fractions of 1. */
  waveform?: number[];
};

export type ChatBubbleProps = {
  message?: string;
  /** From the person's own side of the conversation. */
  sent: boolean;
  senderName?: string;
  timestamp?: string;
  read?: boolean;
  attachments?: ChatAttachment[];
  /** Without it a pressed attachment is opened as a link. */
  onAttachmentPress?: (attachment: ChatAttachment) => void;
  style?: StyleProp<ViewStyle>;
};

export function ChatBubble({ message, sent, senderName, timestamp, read, attachments = [], ...rest }: ChatBubbleProps) {
  const { onAttachmentPress, style } = rest;
  const { color, radii, shadow, fontFamily, mode } = useTheme();

  const open = (attachment: ChatAttachment) => {
    if (onAttachmentPress) onAttachmentPress(attachment);
    else if (attachment.uri) openLink(attachment.uri, { localFile: sent });
  };
  return (
    <View style={[styles.row, { alignItems: sent ? 'flex-end' : 'flex-start' }, style]}>
      {!sent && !!senderName && (
        <Text variant="caption" muted style={styles.sender}>
          {senderName}
        </Text>
      )}
      <View
        style={[
          styles.bubble,
          { borderRadius: radii.xl },
          sent
            ? [{ backgroundColor: color.primary, borderBottomRightRadius: 6 }, shadow.sm]
            : { backgroundColor: color.surface, borderBottomLeftRadius: 6, borderWidth: 1, borderColor: color.border },
        ]}
      >
        {!!message && (
          <Text color={sent ? color.onPrimary : undefined} style={styles.message}>
            {message}
          </Text>
        )}
        {attachments.length > 0 && (
          <View style={[styles.attachments, !!message && { marginTop: 8 }]}>
            {attachments.map((attachment) => {
              const Attachment = isVoiceNote(attachment) ? VoiceNote : File;
              return (
                <Attachment key={attachment.id} attachment={attachment} sent={sent} onPress={() => open(attachment)} />
              );
            })}
          </View>
        )}
        <View style={styles.footer}>
          {!!timestamp && (
            <Text
              color={sent ? color.onPrimary : color.textSubtle}
              style={[styles.time, { fontFamily: fontFamily.medium }, sent && styles.faint]}
            >
              {timestamp}
            </Text>
          )}
          {sent && (
            <Text
              role="img"
              aria-label={read ? 'Read' : 'Sent'}
              color={read && mode === 'light' ? '#bbf7d0' : color.onPrimary}
              style={[styles.tick, { fontFamily: fontFamily.bold }, !read && styles.faint]}
            >
              {read ? '✓✓' : '✓'}
            </Text>
          )}
        </View>
      </View>
    </View>
  );
}

type AttachmentProps = { attachment: ChatAttachment; sent: boolean; onPress: () => void };

function VoiceNote({ attachment, sent, onPress }: AttachmentProps) {
  const { color, radii, fontFamily } = useTheme();
  const length = durationText(attachment.duration);
  return (
    <Pressable
      role="button"
      aria-label={`Voice note: ${length}`}
      onPress={onPress}
      style={[
        styles.voice,
        { borderRadius: radii.lg, backgroundColor: sent ? 'rgba(255,255,255,0.18)' : color.surfaceAlt },
      ]}
    >
      <View style={[styles.disc, { backgroundColor: sent ? '#ffffff' : color.primary }]}>
        <Text maxFontSizeMultiplier={1.2} color={sent ? color.primary : '#ffffff'} style={styles.play}>
          ▶
        </Text>
      </View>
      <View style={styles.sound}>
        <View style={styles.wave}>
          {waveOf(attachment.waveform).map((percent, index) => (
            <View
              key={index}
              style={[
                styles.waveBar,
                { height: `${percent}%`, backgroundColor: sent ? color.onPrimary : color.primary },
              ]}
            />
          ))}
        </View>
        <Text
          color={sent ? color.onPrimary : color.textSubtle}
          style={[styles.length, { fontFamily: fontFamily.medium }]}
        >
          🎤 {length}
        </Text>
      </View>
    </Pressable>
  );
}

function File({ attachment, sent, onPress }: AttachmentProps) {
  const { color, radii, fontFamily } = useTheme();
  return (
    <Pressable
      role="button"
      aria-label={`File: ${attachment.name}`}
      onPress={onPress}
      style={[
        styles.file,
        { borderRadius: radii.md, backgroundColor: sent ? 'rgba(255,255,255,0.16)' : color.surfaceAlt },
      ]}
    >
      <Text style={styles.clip}>📎</Text>
      <Text
        numberOfLines={1}
        color={sent ? color.onPrimary : undefined}
        style={[styles.fileName, { fontFamily: fontFamily.medium }]}
      >
        {attachment.name}
      </Text>
    </Pressable>
  );
}

export const isVoiceNote = ({ isVoiceNote: marked, type, name }: ChatAttachment): boolean =>
  marked || !!type?.startsWith('audio') || /\.(m4a|mp3|wav|ogg|webm|opus)$/i.test(name);

export function durationText(duration: unknown): string {
  const seconds = Math.floor(Number(duration));
  if (!(Number(duration) > 0) || !Number.isFinite(seconds)) return 'Voice note';
  return `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`;
}

const WAVE = [30, 55, 80, 45, 70, 95, 60, 40, 75, 90, 50, 65, 85, 40, 60, 30];

/** The heights of the bars, in percent; a sample that is no number draws the lowest. */
export const waveOf = (samples?: number[]): number[] =>
  Array.isArray(samples) && samples.length >= 8
    ? samples.slice(0, 16).map((sample) => Math.min(100, Math.max(25, Math.round(sample * 100) || 0)))
    : WAVE;

const styles = StyleSheet.create({
  row: { marginBottom: 8 },
  sender: { marginLeft: 6, marginBottom: 3 },
  bubble: { maxWidth: '85%', paddingHorizontal: 14, paddingVertical: 10 },
  message: { fontSize: 15, lineHeight: 21 },
  attachments: { gap: 6 },
  footer: { flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end', gap: 4, marginTop: 4 },
  time: { fontSize: 10, lineHeight: 13 },
  faint: { opacity: 0.75 },
  tick: { fontSize: 11, lineHeight: 13 },
  voice: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minWidth: 150,
    paddingHorizontal: 12,
    paddingVertical: 10,
  },
  disc: { width: 32, height: 32, borderRadius: 16, alignItems: 'center', justifyContent: 'center' },
  play: { fontSize: 13, lineHeight: 17, marginLeft: 2 },
  sound: { gap: 4 },
  wave: { flexDirection: 'row', alignItems: 'center', gap: 2, height: 18 },
  waveBar: { width: 3, borderRadius: 1.5 },
  length: { fontSize: 11, lineHeight: 14 },
  file: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    minHeight: 44,
    paddingHorizontal: 10,
    paddingVertical: 8,
  },
  clip: { fontSize: 16, lineHeight: 20 },
  fileName: { flexShrink: 1, fontSize: 13, lineHeight: 18 },
});
