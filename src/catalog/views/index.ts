/** How mini-apps and categories look wherever the app shows them. */

export { AppArt, type AppArtProps } from './AppArt';
export { AppPreview, type AppPreviewProps } from './AppPreview';
export { AppCard, AppTile, appTileArtH } from './cards';
export { BottomScrim, CategoryBanner, CategoryTile } from './categories';
export { FilterChip, FilterStrip } from './filters';
export { TileRow, useGridTile } from './grid';
export { HeartButton } from './HeartButton';
export { MoodFace } from './MoodFace';
export { LightStatusBar, PictureHeader, type PictureHeaderProps } from './PictureHeader';
export { AppStrip, RAIL_CARD_W, Rail, TileStrip } from './rails';
export { AppListRow, AppRow, depth } from './rows';
export { SectionHeader } from './SectionHeader';
export { type AppFilter, filtered, filterLabel, isAppFilter, TAG_INFO, TAGS } from './tags';
export { groundOf, WholePicture } from './WholePicture';
