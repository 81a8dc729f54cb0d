/*
 * Draws one header for two screens, with `isCafe` deciding the title, the left button and the
 * search mode. The community's left button opens the list of cafes and logs the click, while the
 * cafe list has a back button without events. The search button is shared, logs its click and
 * hands the mode to the search screen.
 */
import { StyleSheet } from 'react-native';

import { airbridgeEvent } from '@/core/analytics/eventLog';
import { CAFE_LANDING, COMMUNITY_SEARCH } from '@/core/navigation/routeNames';
import { useScreenNavigation } from '@/core/navigation/useRouteParams';
import { Colors } from '@/core/theme';
import { SEARCH_MODE } from '@/posts/searchMode';
import { BackButton } from '@/ui/buttons/BackButton';
import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop10 } from '@/ui/buttons/hitSlop';
import { HeaderStyles } from '@/ui/headers/HeaderStyles';
import { useGoBack } from '@/ui/headers/useGoBack';
import { Icon } from '@/ui/icons/Icon';
import { Typography } from '@/ui/text/Typography';

const { Container, HeaderLeftWrapper, HeaderRightWrapper, Title } = HeaderStyles;

/**
 * The logged buttons share one event name and differ in `action`. `screen` stays `comm` even when
 * the search is opened from the list of cafes.
 */
const createClickEvents = (action: string) => [airbridgeEvent('topbar_click', { action, screen: 'comm' })];

/** The header of the community's first screen, or with `isCafe` of the list of cafes. */
export function CommunityTopBar({ isCafe }: { isCafe?: boolean }) {
  const navigation = useScreenNavigation<'Community'>();
  const goBack = useGoBack();
  // Tells the search screen what to look for. The `from` param is the same for both headers, so it
  // cannot serve for that.
  const mode = isCafe ? SEARCH_MODE.CAFE_LIST : SEARCH_MODE.COMMUNITY_CONTENT_LIST;
  return (
    <Container isBorderBottom>
      <Title isBold>{isCafe ? '카페' : '커뮤니티'}</Title>
      <HeaderLeftWrapper>
        {isCafe ? (
          <BackButton style={styles.left} onPress={goBack}>
            <Icon name="back" />
          </BackButton>
        ) : (
          <EventButton
            events={createClickEvents('카페')}
            style={styles.left}
            onPress={() => navigation.navigate(CAFE_LANDING)}
          >
            <Typography.L14 isBold>카페</Typography.L14>
          </EventButton>
        )}
      </HeaderLeftWrapper>
      <HeaderRightWrapper>
        <EventButton
          aria-label="검색"
          events={createClickEvents('검색 버튼')}
          hitSlop={hitSlop10}
          onPress={() => navigation.navigate(COMMUNITY_SEARCH, { mode, from: 'community_landing' })}
        >
          <Icon name="search" color={Colors.base.black} />
        </EventButton>
      </HeaderRightWrapper>
    </Container>
  );
}

/**
 * Both left buttons use this box, so the icon and the text are centred in the same area.
 */
const styles = StyleSheet.create({
  left: { width: 60, height: 52, alignItems: 'center', justifyContent: 'center' },
});
