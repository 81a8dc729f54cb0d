import { StyleSheet, View } from 'react-native';

import { COMMUNITY_TOPIC_TYPE as TOPIC, type TopicExcept } from '@/core/config/constants';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { handleLinkPreviewerSetAction } from '@/posts/editorSlice';
import { PhotoIconButton } from '@/posts/inputs/PhotoIconButton';
import { getNumericKeys } from '@/posts/mixedContent';
import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop20 } from '@/ui/buttons/hitSlop';
import { Icon } from '@/ui/icons/Icon';
import { autoWidth, useIsNarrow } from '@/ui/layout/useIsNarrow';
import { Typography } from '@/ui/text/Typography';

import { readInsertPosition } from '../body/insertPosition';
import { AddCarTagButton } from '../cars/AddCarTagButton';
import { AddVoteButton } from '../cars/AddVoteButton';
import type { Vote } from '../cars/vote';
import { Toolbar } from '../fields/Toolbar';
import { usePhotoPicker } from '../photos/usePhotoPicker';
import { readPostInProgress } from '../rules/postInProgress';
import { isGeneralTopic } from '../rules/requestTopic';

/** What a toolbar contains besides the buttons for links and photos. `hints` say what the user should attach. */
type ToolbarExtras = { hasVote?: true; hints?: string[]; isHintNearby?: true };

/** The toolbar of each topic. Topics with null have no toolbar. */
const TOOLBARS: Record<number, ToolbarExtras | null | undefined> = {
  [TOPIC.noti]: {},
  [TOPIC.partner]: {},
  [TOPIC.freeTopic]: { hasVote: true },
  [TOPIC.purchasingQuestion]: { hasVote: true },
  [TOPIC.productReview]: { hints: ['구매 링크', '사진 첨부'] },
  [TOPIC.showroomReview]: { hints: ['전시장 이미지를 첨부해주세요.'], isHintNearby: true },
  [TOPIC.serviceCenterReview]: { hints: ['AS센터 이미지를 첨부해주세요.'], isHintNearby: true },
  [TOPIC.carIssue]: { hints: ['차량 이미지를 첨부해주세요.'], isHintNearby: true },
  [TOPIC.contentsStock]: null,
  [TOPIC.testDriveReview]: null,
  [TOPIC.ownerReview]: null,
  [TOPIC.shortReview]: null,
} satisfies Record<TopicExcept<'recall'>, ToolbarExtras | null>;

export const hasToolbar = (topic: number) => !!TOOLBARS[topic];

/** The bar below the form, with buttons that add links, photos, car tags, or a vote between two cars. */
export function WriteToolbar({ topic, vote }: { topic: number; vote: Vote }) {
  const isEditing = useAppSelector(({ community }) => community.isEditing);
  const extras = TOOLBARS[topic];
  const isNarrow = useIsNarrow();
  if (!extras) return null;
  return (
    <Toolbar>
      <View style={styles.tools}>
        {/* The touch areas of the two buttons overlap. The link button is on top, and its area ends in the middle. */}
        <View style={styles.link}>
          <AddLinkButton />
        </View>
        <AddPhotoButton />
      </View>
      <View style={[styles.extras, extras.isHintNearby && styles.nearby, isNarrow && autoWidth]}>
        {isGeneralTopic(topic) && !isEditing && <AddCarTagButton vote={vote} />}
        {extras.hasVote && !isEditing && <AddVoteButton vote={vote} />}
        {extras.hints?.map((hint) => (
          <Typography.H12 key={hint} color={Colors.base.grey500}>
            {hint}
          </Typography.H12>
        ))}
      </View>
    </Toolbar>
  );
}

function AddLinkButton() {
  const dispatch = useAppDispatch();

  /** Inserts an empty link at the cursor. The user can then type its address. */
  function addLink(): void {
    const position = readInsertPosition();
    const links = readPostInProgress().linkPreviewerData;
    const lastKey = getNumericKeys(links).at(-1) ?? -1;
    const linksWithNewOne = { ...links, [lastKey + 1]: {} };
    dispatch(handleLinkPreviewerSetAction({ ...position, data: linksWithNewOne }));
  }

  return (
    <EventButton accessibilityLabel="링크 첨부" hitSlop={{ ...hitSlop20, right: 8 }} onPress={addLink}>
      <Icon name="link" color={Colors.base.black} />
    </EventButton>
  );
}

function AddPhotoButton() {
  const { pickPhotos, permissionDialog } = usePhotoPicker();
  return (
    <>
      <PhotoIconButton handlePress={() => pickPhotos(readInsertPosition())} />
      {permissionDialog}
    </>
  );
}

const styles = StyleSheet.create({
  tools: { width: 64, marginRight: 16, flexDirection: 'row', justifyContent: 'space-between' },
  link: { zIndex: 1 },
  extras: { flex: 1, flexDirection: 'row', justifyContent: 'flex-end', gap: 20 },
  nearby: { justifyContent: 'flex-start' },
});
