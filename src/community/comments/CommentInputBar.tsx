/*
 * Draws the input row in one of two forms. If the user may comment, it wraps the text field passed
 * as `children` with a photo button, plus a preview and an edit notice when they apply. If not, it
 * shows a lookalike that answers a tap with an explanation. The component keeps no state: photo,
 * edit mode and restrictions come in as props, and taps go back out through the handlers.
 */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { PhotoIconButton } from '@/posts/inputs/PhotoIconButton';
import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop10 } from '@/ui/buttons/hitSlop';
import { Icon } from '@/ui/icons/Icon';
import { Toast } from '@/ui/overlays/Toast';
import { CachedImage } from '@/ui/pictures/images';
import { Typography } from '@/ui/text/Typography';

import { CommentPlaceholder } from './CommentTextField';
import { showAuthorOnlyNotice } from './stockInquiry';

type Props = {
  /** True if the user can't comment because the post is another member's stock inquiry. */
  isRestricted: boolean;
  isForumClosed: boolean;
  isCommentEditing: boolean;
  /**
   * A missing or empty path shows no preview. The `!!` below matters, because React Native throws
   * when a bare string, even an empty one, is rendered outside a text element.
   */
  imagePath?: string;
  handleCommentImagePress: () => void;
  handleCommentImageDataReset: () => void;
  handleCommentEditCancelPress: () => void;
  /** The text field. */
  children: ReactNode;
};

/** The bar at the bottom of a post or a thread, with the photo button and the text field. */
export function CommentInputBar({
  isRestricted,
  isForumClosed,
  isCommentEditing,
  imagePath,
  ...props
}: Props) {
  // The two checks are independent, so if both flags are true, both messages are requested, the
  // author notice first.
  function explainWhyDisabled(): void {
    if (isRestricted) showAuthorOnlyNotice();
    if (isForumClosed) Toast.show('새로운 댓글 작성이 불가합니다.');
  }

  // This branch leaves out `children`, so when a flag turns true, the text field unmounts and
  // loses its local state.
  if (isRestricted || isForumClosed) {
    // Looks like the usual bar, but a tap only explains why the user can't comment.
    return (
      <Pressable role="button" style={styles.bar} onPress={explainWhyDisabled}>
        <Icon name="photo" color={Colors.base.grey400} />
        <CommentPlaceholder />
      </Pressable>
    );
  }
  return (
    <View>
      {!!imagePath && <CommentImagePreview uri={imagePath} onRemove={props.handleCommentImageDataReset} />}
      {isCommentEditing && (
        <Typography.L12 color={Colors.base.grey600} style={styles.notice}>
          댓글을 수정하고 있습니다.
        </Typography.L12>
      )}
      <View style={styles.bar}>
        <PhotoIconButton handlePress={props.handleCommentImagePress} />
        {props.children}
        {isCommentEditing && (
          <EventButton hitSlop={hitSlop10} onPress={props.handleCommentEditCancelPress}>
            <Typography.L14 color={Colors.base.grey600}>취소</Typography.L14>
          </EventButton>
        )}
      </View>
    </View>
  );
}

/**
 * Lies over the content above the bar instead of pushing it up: `top: -86` with `height: 86` puts
 * its lower edge exactly at the bar's upper edge. Change both numbers together. The photo of 66
 * leaves 10 above and below.
 */
const CommentImagePreview = ({ uri, onRemove }: { uri: string; onRemove: () => void }) => (
  <View style={styles.preview}>
    <CachedImage source={{ uri }} resizeMode="cover" accessibilityLabel="첨부한 사진" style={styles.photo} />
    <EventButton aria-label="사진 삭제" style={styles.remove} onPress={onRemove}>
      <Icon name="close" color={Colors.base.white} />
    </EventButton>
  </View>
);

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 52,
    maxHeight: 108,
    paddingVertical: 7,
    paddingHorizontal: 16,
    borderTopWidth: 1,
    borderTopColor: Colors.base.grey250,
    backgroundColor: Colors.base.white,
  },
  notice: {
    paddingVertical: 8,
    paddingHorizontal: 16,
    borderTopWidth: 1,
    borderTopColor: Colors.base.grey250,
    backgroundColor: Colors.base.white,
  },
  preview: {
    position: 'absolute',
    top: -86,
    left: 0,
    right: 0,
    height: 86,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingLeft: 16,
    backgroundColor: 'rgba(74, 74, 74, 0.85)',
  },
  photo: { width: 66, height: 66, borderRadius: 4 },
  remove: { padding: 16 },
});
