// Generates the app's icons and pictures from the SVG files in `art/`.
import { writeIcons } from './icons';
import { writeIllustrations } from './illustrations';

writeIcons();
await writeIllustrations();
