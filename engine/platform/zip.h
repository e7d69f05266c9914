// Zip files: unpacking into a folder, with a say in each entry, and packing folders.
#pragma once
#include "engine/core/files.h"
#include <functional>
#include <span>
#include <vector>

namespace ember {

class UnZip {
public:
  virtual ~UnZip() = default;
  virtual bool OnPreUnzip(const std::string& /*_entry*/) { return true; } // false leaves the entry out
  virtual void OnPostUnzip(const std::string& /*_entry*/) {}              // a file was written
  virtual void OnFinished(bool /*_result*/) {}                            // once, whatever happens

  // Unpacks the entries in their order, over files that exist. Stops at the first mistake; an entry whose name leads
  // out of the folder is one.
  static bool UnzipFile(const Path& _filePathName, const Path& _outputPath, const std::string& _password = "",
                        UnZip* _unzipCallback = nullptr);
  static bool UnzipFile(std::span<const char> _fileBytes, const Path& _outputPath, const std::string& _password = "",
                        UnZip* _unzipCallback = nullptr);
  static bool UnzipFile(std::istream& _inputStream, const Path& _outputPath, const std::string& _password = "",
                        UnZip* _unzipCallback = nullptr);
};

class UnZipCallBack : public UnZip {
public:
  explicit UnZipCallBack(std::function<void(bool)> _completeAction) : completeAction(std::move(_completeAction)) {}
  void OnFinished(bool _result) override;

private:
  std::function<void(bool)> completeAction;
};

// Entries are stored as they are and named by the last part of their path.
struct Zip {
  // Everything below a folder.
  static bool ZipFile(const Path& strFile, const Path& staticFile);
  static bool ZipFile(const std::vector<Path>& strFiles, const Path& strZip);
};

} // namespace ember
