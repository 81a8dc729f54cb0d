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

/** The community's posts about one grade (trim level) of a car model, with a tab for each topic. */
export default function RelatedPostScreen() {
  const params = useRouteParams<'RelatedPost'>();
  const dispatch = useAppDispatch();
  const [index, setIndex] = useState(OWNER_REVIEW_INDEX);

  const isFocused = useIsScreenFocused();
  const { key: topic, type } = RELATED_POST_TABS[index]!;

  useEffect(() => {
    sendLogEvent({ braze: 'view_interest_car_community' }, { braze: { topic } });
  }, [topic]);

  // The button for a new post reads the topic from the store. Store it at each focus, because a second
  // `RelatedPostScreen` above this one may have replaced it.
  useEffect(() => {
    if (isFocused) dispatch(handleRelatedPostTopicTypeSet(type));
  }, [dispatch, isFocused, type]);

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
          carName={params[route.carNameParam]}
        />
      )}
    />
  );
}

const styles = StyleSheet.create({ screen: { backgroundColor: Colors.base.white } });
