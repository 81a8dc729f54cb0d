import { useEffect, useEffectEvent } from 'react';
import { StyleSheet } from 'react-native';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { useRouteParams, useScreenNavigation } from '@/core/navigation/useRouteParams';
import { Colors } from '@/core/theme';
import { TopTabView } from '@/ui/tabs/TopTabView';

import { BodyTypePage } from './BodyTypePage';
import { BODY_TYPE_VIEW_MORE_ROUTES, findBodyTypeOrFirst } from './bodyTypes';

/** The full lists of popular cars, with a tab for each body style. */
export default function BodyTypeViewMoreContainer() {
  const navigation = useScreenNavigation<'BodyTypeViewMore'>();
  // `type` is the selected tab. As a route parameter, it is also part of the page's address.
  const { type, from } = useRouteParams<'BodyTypeViewMore'>();
  const { index } = findBodyTypeOrFirst(type);

  const logView = useEffectEvent(() =>
    sendLogEvent({ braze: 'view_bodytype_car' }, { braze: { type, from } }),
  );
  useEffect(() => {
    if (type) logView();
  }, [type]);

  return (
    <TopTabView
      scrollable
      fontSize="small"
      style={styles.screen}
      routes={BODY_TYPE_VIEW_MORE_ROUTES}
      currentIndex={index}
      onIndexChange={(next) => navigation.setParams({ type: BODY_TYPE_VIEW_MORE_ROUTES[next]?.key })}
      renderScene={({ route }) => (
        <BodyTypePage bodyType={findBodyTypeOrFirst(route.key)} activeIndex={index} />
      )}
    />
  );
}

const styles = StyleSheet.create({ screen: { backgroundColor: Colors.base.white } });
