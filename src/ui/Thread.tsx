import { createContext, type ReactNode, useContext, useEffect, useEffectEvent, useRef, useState } from 'react';
import { FlatList, type NativeScrollEvent, ScrollView, TextInput, View } from 'react-native';
import { createStore, useStore } from 'zustand';

import { apiClient } from '@/core/api/client';

import { Button } from './Button';
import { ChatBubble, type ChatBubbleProps } from './ChatBubble';
import { ChatKeyboardContainer, useKeyboardVisible } from './keyboard';
import { Row } from './Row';
import { Screen, type ScreenProps } from './screens/Screen';
import { Stack } from './Stack';
import { useTabBarInset } from './screens/tabBarInset';
import { scrollerProps } from './screens/Scroller';
import { useTheme } from './theme';
import { type ActionWords, useAction } from './sending/useAction';
import { useAttempt } from './sending/useAttempt';
import { timesIn, withoutSent } from './sending/useDraft';
import { keptFor } from './sending/useKept';

export interface ThreadMessage extends ChatBubbleProps {
  id: string;
  /** On show, but not yet sent. */
  isEcho?: boolean;
  /** It stands on this person's side, and somebody else has written it. */
  isColleagues?: boolean;
}

interface ThreadProps {
  /** Oldest first. */
  messages: readonly ThreadMessage[];
  /** Stands there while there is no message: what is loading, has failed or is empty. */
  instead?: ReactNode;
  /** A new message takes the reader to the end always, or only when they aren't reading further up. */
  follow?: 'always' | 'near-end';
  /** For a thread that stands in a page that scrolls: the most that its messages take. Else it fills its screen. */
  maxHeight?: number;
  /** Points left free after the last message, for something that floats there. */
  endRoom?: number;
  /** Below the messages: a `Composer`, or what is said in its place. */
  children?: ReactNode;
}

/** The screen around a thread that fills it. It neither scrolls nor gives way to the keyboard: the thread does both. */
export function ThreadScreen(screen: ScreenProps) {
  const isKeyboardUp = useKeyboardVisible();
  const tabBar = useTabBarInset();
  return (
    <Screen
      back={false}
      gap="sm"
      keyboardAware={false}
      edges={isKeyboardUp || tabBar ? ['top', 'left', 'right'] : ['top', 'left', 'right', 'bottom']}
      contentStyle={{ paddingBottom: isKeyboardUp ? 0 : tabBar }}
      {...screen}
    />
  );
}

const NEAR_END = 100;
/** What a thread's composer knows of it. */
const Around = createContext({ showEnd: () => {}, messages: [] as readonly ThreadMessage[] });

/** A conversation that keeps its newest message in sight. Give it the conversation's id as its `key`. */
export function Thread({ messages, instead, follow = 'near-end', maxHeight, endRoom = 12, children }: ThreadProps) {
  const list = useRef<FlatList<ThreadMessage>>(null);
  const page = useRef<ScrollView>(null);
  const place = useRef({ isAtEnd: true, offset: 0, height: 0 });

  const scrollToEnd = (animated: boolean) => {
    list.current?.scrollToOffset({ offset: place.current.height, animated });
    page.current?.scrollToEnd({ animated });
  };
  const showEnd = () => {
    place.current.isAtEnd = true;
    requestAnimationFrame(() => scrollToEnd(true));
  };

  const isKeyboardUp = useKeyboardVisible();
  const keepUp = useEffectEvent((isNews: boolean) => {
    if (place.current.isAtEnd || (isNews && follow === 'always')) showEnd();
  });
  useEffect(() => keepUp(true), [messages.length]);
  useEffect(() => keepUp(false), [isKeyboardUp]);

  const scrolling = {
    ...scrollerProps,
    scrollEventThrottle: 16,
    contentContainerStyle: { flexGrow: 1, paddingTop: 12, paddingBottom: endRoom },
    onScroll: ({ nativeEvent }: { nativeEvent: NativeScrollEvent }) => {
      const { contentOffset, contentSize, layoutMeasurement } = nativeEvent;
      const isNear = contentOffset.y + layoutMeasurement.height >= contentSize.height - NEAR_END;
      // On its way down to a new message the thread is not at the end yet, and hasn't been left by its reader either.
      if (isNear || contentOffset.y < place.current.offset) place.current.isAtEnd = isNear;
      place.current.offset = contentOffset.y;
    },
    // A long list learns its height only as it draws its rows.
    onContentSizeChange: (_: number, height: number) => {
      place.current.height = height;
      if (place.current.isAtEnd) scrollToEnd(false);
    },
  };
  const foot = (
    <Around value={{ showEnd, messages }}>
      <Stack gap="sm" top="sm" bottom="sm">
        {children}
      </Stack>
    </Around>
  );

  if (maxHeight) {
    return (
      <View>
        <ScrollView ref={page} {...scrolling} nestedScrollEnabled style={{ maxHeight }}>
          {messages.length
            ? messages.map(({ id, isEcho, isColleagues, ...bubble }) => <ChatBubble key={id} {...bubble} />)
            : instead}
        </ScrollView>
        {foot}
      </View>
    );
  }
  return (
    <ChatKeyboardContainer>
      <FlatList
        ref={list}
        {...scrolling}
        data={messages}
        renderItem={drawBubble}
        ListEmptyComponent={<View style={{ flexGrow: 1 }}>{instead}</View>}
        initialNumToRender={30}
        // The newest stands at the end, and shows once all before it have been drawn.
        maxToRenderPerBatch={100}
        style={{ flex: 1 }}
      />
      {foot}
    </ChatKeyboardContainer>
  );
}

const drawBubble = ({ item: { id, isEcho, isColleagues, ...bubble } }: { item: ThreadMessage }) => (
  <ChatBubble {...bubble} />
);

interface ComposerProps<Answer> extends ActionWords<Answer> {
  placeholder: string;
  /** On the button. */
  verb?: string;
  /** What a screen reader calls the button, where its verb is a sign. */
  verbLabel?: string;
  /** Which conversation, such as `chat 7`: what is typed waits there for whoever comes back, until it has been sent. */
  subject: string;
  /** Gets the trimmed text. */
  onSend: (text: string) => Promise<Answer>;
  /** The thread shows the message at once, so the field is free for the next; what isn't sent comes back. */
  echoes?: boolean;
  /** Can be written, but not sent. */
  disabled?: boolean;
  /** False while nobody knows yet what the thread says already. */
  isRead?: boolean;
}

/** What is typed in a conversation's `Composer`, for who has text for it from elsewhere. */
export const composerDraft = (subject: string) => keptFor(subject, () => createStore(() => ''));

/** The field of a `Thread`. It holds the draft itself, so that typing draws nothing else. */
export function Composer<Answer>(props: ComposerProps<Answer>) {
  const { placeholder, verb = 'Send', verbLabel, subject, onSend, echoes = false, disabled, ...rest } = props;
  const { isRead = true, ...words } = rest;
  const { color, radii, fontFamily } = useTheme();
  const { showEnd, messages } = useContext(Around);
  const [held] = useState(() => composerDraft(subject));
  const draft = useStore(held);
  const setDraft = held.setState;
  const { run, busy } = useAction({ thing: subject, exclusive: true });

  const own = messages.map(({ sent, isEcho, isColleagues, message }) => sent && !isEcho && !isColleagues && message);
  const attempt = useAttempt<string>(
    subject,
    (text) => (isRead ? timesIn(own, text) : undefined),
    (text) => setDraft((typed) => withoutSent(typed, text, '')),
  );

  // Whoever is looking: a message that was sent must not wait in the field to be sent again.
  async function deliver(text: string) {
    let isInField = !echoes;
    const giveBack = () => {
      if (!isInField) setDraft((typed) => (typed ? `${text}\n${typed}` : text));
      isInField = true;
    };
    if (echoes) setDraft('');
    // One that a closed gate holds is never answered.
    const leaveGate = apiClient.onGateCleared(giveBack);
    try {
      const answer = await onSend(text).finally(leaveGate);
      // What was typed meanwhile stays.
      if (isInField) setDraft((typed) => withoutSent(typed.trimStart(), text, ''));
      return answer;
    } catch (failure) {
      giveBack();
      throw failure;
    }
  }
  const send = () => {
    const text = draft.trim();
    if (!text) return;
    showEnd();
    void run('send', () => attempt.send(text, () => deliver(text)), {
      ...words,
      // The message is on show: the next one needn't wait for the thread.
      refresh: () => void words.refresh?.(),
    });
  };

  return (
    <Row align="end">
      <TextInput
        multiline
        accessibilityLabel={placeholder}
        placeholder={placeholder}
        placeholderTextColor={color.placeholder}
        value={draft}
        onChangeText={(typed) => setDraft(typed)}
        onFocus={showEnd}
        style={[
          { flex: 1, minWidth: 0, minHeight: 52, maxHeight: 120, paddingHorizontal: 14, paddingVertical: 6 },
          { borderWidth: 1.5, borderRadius: radii.lg, borderColor: color.inputBorder, backgroundColor: color.inputBg },
          { color: color.text, fontFamily: fontFamily.regular, fontSize: 16 },
        ]}
      />
      <Button
        label={verb}
        accessibilityLabel={verbLabel}
        fullWidth={false}
        loading={busy()}
        disabled={disabled || !draft.trim()}
        onPress={send}
      />
    </Row>
  );
}
