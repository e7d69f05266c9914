// Stands until the first kind of content has its packer.
