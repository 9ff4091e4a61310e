import { type Href, router } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { contentBannersApi } from '@/core/api/endpoints/banners';
import { fieldsOf, listOf, text } from '@/core/base/readers';
import { storedRecord } from '@/core/base/stored';
import { useLoad } from '@/core/data/useLoad';
import { textsOf } from '@/core/rules/answers';
import { sanitizeNextTarget } from '@/core/rules/links';
import { openLink } from '@/platform/links';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import { DismissButton } from '../DismissButton';
import { webUrl } from '../navigation/openWeb';

const MOST = 2;

/** The banners that somebody has closed on this device, whoever it was. */
const dismissed = storedRecord('dismissed_content_banners_v1', (kept) =>
  Array.isArray(kept) ? textsOf(kept) : undefined,
);

/** What the platform has to tell; without news it takes no room. */
export function HomeBanners({ audience }: { audience: string }) {
  const { data } = useLoad(audience, () => loadBanners(audience), { on: 'open' });
  const [closed, setClosed] = useState<string[]>([]);
  if (!data) return undefined;

  const gone = [...data.gone, ...closed];
  const close = (id: string) => {
    setClosed([...closed, id]);
    void dismissed.set([...gone, id]);
  };
  return data.banners
    .filter(({ id }) => !gone.includes(id))
    .slice(0, MOST)
    .map((banner) => <BannerCard key={banner.id} banner={banner} onClose={() => close(banner.id)} />);
}

interface Banner {
  id: string;
  title?: string;
  body?: string;
  emoji?: string;
  linkType?: string;
  linkValue?: string;
}

async function loadBanners(audience: string) {
  const [gone = [], answer] = await Promise.all([dismissed.get(), contentBannersApi.active(audience, 'android')]);
  return {
    gone,
    banners: listOf(answer)
      .map(readBanner)
      .filter(({ title, body }) => title ?? body),
  };
}

function readBanner(answer: unknown): Banner {
  const { bannerId, title, body, emoji, linkType, linkValue } = fieldsOf(answer);
  return {
    id: String(bannerId),
    title: text(title),
    body: text(body),
    emoji: text(emoji),
    linkType: text(linkType),
    linkValue: text(linkValue),
  };
}

function BannerCard({ banner, onClose }: { banner: Banner; onClose: () => void }) {
  const { title, body, emoji, linkType, linkValue } = banner;
  return (
    <View>
      <Card
        tone="primary"
        tinted
        elevation="none"
        onPress={linkValue ? () => follow(linkType, linkValue) : undefined}
        style={styles.besideCross}
      >
        <Row gap="md" align="start">
          {emoji && (
            <Text aria-hidden variant="title" allowFontScaling={false}>
              {emoji}
            </Text>
          )}
          <Stack gap="none" grow>
            <Text variant="bodyMedium" numberOfLines={2}>
              {title}
            </Text>
            <Caption numberOfLines={2} text={body} />
          </Stack>
        </Row>
      </Card>
      {/* Over the card, not in it: a button can't hold another. */}
      <View style={styles.cross}>
        <DismissButton label="Dismiss banner" onPress={onClose} />
      </View>
    </View>
  );
}

/** Banners are written by people: a link that isn't plainly one opens nothing. */
function follow(type: string | undefined, link: string): void {
  if (type === 'url') return void openLink(link);
  if (type === 'article') {
    return void openLink(webUrl(`/dashboard/patient/learning-library?article=${encodeURIComponent(link)}`));
  }
  const place = sanitizeNextTarget(link);
  if (place) router.push(`/${place.replace(/^\//, '')}` as Href);
}

const styles = StyleSheet.create({
  besideCross: { paddingRight: 44 },
  cross: { position: 'absolute', top: 0, right: 0 },
});
