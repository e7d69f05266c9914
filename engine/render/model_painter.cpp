/*
 * Uploads a frame's model batches into one instance buffer and one texture of part matrices, then
 * draws each batch with a single instanced call. Take must come first: it sets each batch's offset
 * in that buffer, the far flag and the count of fresh corners, which later draws read. Layers are
 * drawn at once, while Growing pictures are spread over frames: Begin works out a share of
 * triangles and Grow draws untaken batches until it is spent. Both ways end in the private Draw,
 * which picks a detail level, fills its buffers on first use and fetches the program for the
 * batch's kind.
 */
#include "engine/render/model_painter.h"
#include "engine/render/unseen.h"
#include "engine/render/world_shaders.h"
#include <bit>

namespace ember {
namespace {

constexpr int PartsWidth = 1024;     // texels a row in the texture of part matrices
constexpr size_t MostFresh = 40'000; // corners of new models in a frame

// What a program for models has to know; see ModelVertex.
enum Kind : unsigned { Figures = 1, Large = 2, Facets = 4, Depth = 8, Cloud = 16, Flame = 32, Flat = 64 };

// Needs at least one instance in the batch, which the private Draw ensures by returning on a count
// of zero. Depth, Flat, Flame and Cloud exclude one another and combine with Figures alone; a
// figure with facets in the Large layer under a lit lamp gives 1 + 2 + 4 = 7.
unsigned KindOf(const ModelBatch& batch, const Mesh::Level& level, const Brush& brush) {
  // A batch is all of one kind: a model either has clips or not.
  const bool figures = std::ranges::find_if(batch.instances, [](auto& some) { return !some.empty(); })->at(0).parts > 0;
  unsigned kind = figures ? unsigned(Figures) : 0;
  if (brush.Depth()) return kind | Depth;
  if (batch.layer == Layer::Flat || batch.layer == Layer::Over) return kind | Flat;
  if (batch.layer == Layer::Flame) return kind | Flame;
  if (batch.layer == Layer::Cloud) return kind | Cloud;
  if (batch.layer == Layer::Large && brush.scenery.light.lamp != vec3(0)) kind |= Large; // by day they are out
  if (level.facets) kind |= Facets;
  return kind;
}

bool Takes(Growing picture, const ModelBatch& batch) {
  const float height = batch.mesh->box.high.y;
  if (picture == Growing::Still) return batch.layer <= Layer::Large;
  return (batch.layer == Layer::Solid || batch.layer == Layer::Large) &&
         (picture == Growing::Bare ? height <= RoofLevel : height >= ShadowLowest);
}
// What is out of sight still throws a shadow.
Shown TakenUntil(Growing picture) { return picture == Growing::Shadows ? Shown::End : Shown::Live; }

void Fill(MeshBuffers& buffers, const Mesh::Level& level) {
  buffers.array = gl::MakeVertexArray();
  buffers.vertices = gl::MakeBuffer();
  buffers.indices = gl::MakeBuffer();
  // Counts indices, not triangles, so the private Draw divides it by three for its statistics.
  buffers.count = int(level.triangles.size());
  glBindVertexArray(buffers.array);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers.indices);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(level.triangles.size() * sizeof(uint16_t)), level.triangles.data(),
               GL_STATIC_DRAW);
  glBindBuffer(GL_ARRAY_BUFFER, buffers.vertices);
  glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(level.vertices.size() * sizeof(MeshVertex)), level.vertices.data(),
               GL_STATIC_DRAW);
  // GL_TRUE turns the bytes into fractions, so a colour byte of 255 reaches the shader as 1;
  // floats are not touched by it.
  const auto attribute = [](GLuint place, int size, GLenum type, size_t offset) {
    glVertexAttribPointer(place, size, type, GL_TRUE, sizeof(MeshVertex), reinterpret_cast<void*>(offset));
  };
  attribute(0, 3, GL_FLOAT, offsetof(MeshVertex, place));
  attribute(1, 4, GL_BYTE, offsetof(MeshVertex, normal));
  attribute(2, 4, GL_UNSIGNED_BYTE, offsetof(MeshVertex, color));
  attribute(3, 4, GL_UNSIGNED_BYTE, offsetof(MeshVertex, part));
  // Attributes 4 to 9 advance once per instance. Their pointers are missing here because the
  // private Draw sets them anew for each range of instances.
  for (GLuint i = 0; i < 10; ++i) glEnableVertexAttribArray(i);
  for (GLuint i = 4; i < 10; ++i) glVertexAttribDivisor(i, 1);
}

} // namespace

// One buffer holds the instances of all batches.
void ModelPainter::Take(ModelList& list, const View& view) {
  batches_ = list.batches;
  far_ = view.Far();
  fresh_ = 0;
  // The fourth row of the matrix yields the clip w. Its constant part is left out below, as it is
  // equal for all instances and can't change their order.
  const vec4 away = glm::transpose(view.through)[3]; // how far from the viewer
  const auto far = [&](const Instance& one) {
    return away.x * one.rows[0].w + away.y * one.rows[1].w + away.z * one.rows[2].w;
  };
  size_t count = 0;
  for (ModelBatch& batch : batches_) {
    if (batch.layer <= Layer::Large) // near ones first: hidden pixels cost nothing
      for (Shown shown : {Shown::Still, Shown::Settling, Shown::Live})
        std::ranges::sort(batch.instances[int(shown)], {}, far);
    // Counted in instances over all batches: batches of 5 and 3 start at 0 and 5. The upload below
    // must keep the same order without gaps.
    batch.first = count;
    count += batch.Before(Shown::End);
  }
  glBindBuffer(GL_ARRAY_BUFFER, instances_);
  glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(count * sizeof(Instance)), nullptr, GL_STREAM_DRAW);
  for (const ModelBatch& batch : batches_) {
    size_t first = batch.first;
    for (const auto& some : batch.instances) {
      if (!some.empty())
        glBufferSubData(GL_ARRAY_BUFFER, GLintptr(first * sizeof(Instance)), GLsizeiptr(some.size() * sizeof(Instance)),
                        some.data());
      first += some.size();
    }
  }
  if (!list.parts.empty()) {
    // Rounded up to whole rows, as the upload takes full ones: 2500 entries make 3 rows and are
    // padded to 3072.
    const int rows = int((list.parts.size() + PartsWidth - 1) / PartsWidth);
    list.parts.resize(size_t(rows) * PartsWidth);
    // Large enough for nearly always: software renderers prepare shaders anew for a texture of another kind of size.
    if (rows > parts_.Size().y) parts_ = gl::Texture::Floats({PartsWidth, std::bit_ceil(unsigned(std::max(rows, 32)))});
    parts_.ReplaceFloats({PartsWidth, rows}, list.parts.data());
  }
  parts_.Bind(Brush::Parts);
}

void ModelPainter::Draw(Brush& brush, Layer layer, Shown from, Shown until) {
  for (const ModelBatch& batch : batches_)
    if (batch.layer == layer) Draw(brush, batch, from, until);
}

void ModelPainter::Begin(Growing picture, size_t frames) {
  // Starts at 1 so that a share is never zero; with zero, Grow would stop before its first batch
  // and never finish. Ten instances of 300 indices over 4 frames add 10 * 300 / 3 / 4 = 250.
  size_t& share = share_[int(picture)] = 1;
  for (ModelBatch& batch : batches_) {
    batch.taken[int(picture)] = false;
    if (Takes(picture, batch))
      share += batch.Before(TakenUntil(picture)) *
               batch.mesh->AtDistance(far_, picture == Growing::Shadows).triangles.size() / 3 / frames;
  }
}

bool ModelPainter::Grow(Brush& brush, Growing picture, bool all) {
  const size_t most = brush.triangles + share_[int(picture)];
  for (ModelBatch& batch : batches_) {
    if (batch.taken[int(picture)] || !Takes(picture, batch)) continue;
    // Tested before a batch and not after it, so a large batch may overshoot the share, and false
    // is returned only while something is still to be drawn.
    if (!all && brush.triangles >= most) return false;
    Draw(brush, batch, Shown::Still, TakenUntil(picture));
    batch.taken[int(picture)] = true;
  }
  return true;
}

void ModelPainter::Draw(Brush& brush, const ModelBatch& batch, Shown from, Shown until) {
  const size_t first = batch.first + batch.Before(from), count = batch.first + batch.Before(until) - first;
  if (count == 0) return;
  const Mesh& mesh = *batch.mesh;
  // Finds the buffers by the level's position in the mesh's array, so levels must be passed on as
  // references into it, not as copies.
  const auto buffersOf = [&](const Mesh::Level& level) -> MeshBuffers& { return mesh.buffers[&level - mesh.levels]; };
  // When the view comes near, all want their finer level at once; some wait for the next frames.
  const Mesh::Level &wanted = mesh.AtDistance(far_, brush.Depth()), &coarse = mesh.AtDistance(true, brush.Depth());
  // The limit is checked before an upload: at 39,000 fresh corners a level of 5,000 still goes in,
  // and the next new one waits. If the coarse level has no buffers either, the wanted one is
  // uploaded anyway, so that no model is missing.
  const bool waits = fresh_ > MostFresh && !framePictured && !buffersOf(wanted).array;
  const Mesh::Level& level = waits && buffersOf(coarse).array ? coarse : wanted;
  MeshBuffers& buffers = buffersOf(level);
  if (!buffers.array) {
    fresh_ += level.vertices.size();
    Fill(buffers, level);
  }
  brush.Use(Program(KindOf(batch, level, brush)));
  glBindVertexArray(buffers.array);
  // Fill leaves the mesh's own vertices bound, and attribute pointers read from the buffer bound
  // at the time of the call.
  glBindBuffer(GL_ARRAY_BUFFER, instances_);
  for (GLuint i = 0; i < 6; ++i)
    glVertexAttribPointer(4 + i, 4, GL_FLOAT, GL_FALSE, sizeof(Instance),
                          reinterpret_cast<void*>(first * sizeof(Instance) + i * sizeof(vec4)));
  glDrawElementsInstanced(GL_TRIANGLES, buffers.count, GL_UNSIGNED_SHORT, nullptr, GLsizei(count));
  brush.triangles += count * size_t(buffers.count / 3);
}

const gl::Program& ModelPainter::Program(unsigned kind) {
  gl::Program& program = programs_[kind];
  if (program) return program;
  std::string defines;
  // Bit i of the kind switches on name i, so this list must keep the order of Kind: 5 defines
  // PARTS and FACETS.
  constexpr const char* Names[] = {"PARTS", "LARGE", "FACETS", "DEPTH", "CLOUD", "FLAME", "FLAT"};
  for (unsigned i = 0; i < std::size(Names); ++i)
    if (kind >> i & 1) defines += std::string("#define ") + Names[i] + "\n";
  using namespace shaders;
  const char* last = kind & Depth   ? DepthFragment
                     : kind & Flame ? FlameFragment
                     : kind & Flat  ? FlatFragment
                                    : ModelFragment;
  return program = WorldProgram("models " + defines, defines, {Light, ModelVertex}, {Fragment, last});
}

} // namespace ember
