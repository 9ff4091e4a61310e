import { listOf, type Loose, text } from '@/core/base/readers';
import { countOf, rowsOf, timeOf, wordOf } from '@/core/rules/answers';
import { finiteNumber } from '@/core/rules/numbers';
import { firstStr } from '@/core/rules/words';
import type { ChatAttachment } from '@/ui/ChatBubble';

export interface ConsultChatMessage {
  id: string;
  senderId: string;
  isDoctors: boolean;
  message: string;
  sentAt?: number;
  isRead: boolean;
  /** A receipt has reached it: only that counts when the next is due. */
  isMarked: boolean;
  attachments: ChatAttachment[];
}

export const readChat = (answer: unknown): ConsultChatMessage[] =>
  rowsOf(answer, (line, place) => ({
    id: firstStr(line.id) ?? `line-${place}`,
    senderId: wordOf(line.senderId),
    isDoctors: line.senderRole === 'doctor',
    message: wordOf(line.message),
    sentAt: timeOf(line.timestamp),
    isRead: Boolean(line.read || line.readAt),
    isMarked: Boolean(line.read),
    attachments: rowsOf(line.attachments, readAttachment),
  }));

const readAttachment = (file: Loose, place: number): ChatAttachment => ({
  id: firstStr(file.id, file.fileId) ?? `file-${place}`,
  name: firstStr(file.name, file.fileName) ?? 'Attachment',
  type: text(file.type, file.fileType),
  uri: text(file.url, file.uri),
  duration: finiteNumber(file.duration) ?? undefined,
  waveform: listOf(file.waveform).map(countOf),
  isVoiceNote: file.isVoiceNote === true,
});
