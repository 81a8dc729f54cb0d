import { useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { useAppDispatch } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { TopTabView } from '@/ui/tabs/TopTabView';

import { RelatedPostTab } from './RelatedPostTab';
import { OWNER_REVIEW_INDEX, RELATED_POST_TABS } from './relatedPostTabs';
import { handleRelatedPostTopicTypeSet } from '../recommendSlice';

/** What the community has written about one car grade, topic by topic. */
export default function RelatedPostScreen() {
  const params = useRouteParams<'RelatedPost'>();
  const dispatch = useAppDispatch();
  const [index, setIndex] = useState(OWNER_REVIEW_INDEX);

  const isInFront = useIsScreenFocused();
  const { key: topic, type } = RELATED_POST_TABS[index]!;

  useEffect(() => {
    sendLogEvent({ braze: 'view_interest_car_community' }, { braze: { topic } });
  }, [topic]);

  // The header's button writes in the topic that is being read. That of another car may have been read above.
  useEffect(() => {
    if (isInFront) dispatch(handleRelatedPostTopicTypeSet(type));
  }, [dispatch, isInFront, type]);

  return (
    <TopTabView
      routes={RELATED_POST_TABS}
      currentIndex={index}
      onIndexChange={setIndex}
      fontSize="small"
      style={styles.screen}
      renderScene={({ route }) => (
        <RelatedPostTab
          key={params.gradeId}
          carGradeId={Number(params.gradeId)}
          tab={route}
          carName={params[route.about]}
        />
      )}
    />
  );
}

const styles = StyleSheet.create({ screen: { backgroundColor: Colors.base.white } });
