using System.Text.Json.Nodes;
using Microsoft.Data.Sqlite;

namespace online;

/// <summary>
/// Stores documents in a <see cref="DocumentFile"/>. Each change is written completely or not at all, even after a power failure.
/// </summary>
internal sealed class DocumentStore(string path, Log log)
{
    private readonly DocumentFile _file = new(path, log);

    /// <summary>The matching documents as JSON, the oldest first.</summary>
    public IReadOnlyList<string> Find(DocumentRequest request) =>
        _file.HasData ? _file.Read(connection => FindRows(connection, request).Select(static row => row.Json).ToList()) : [];

    /// <summary>Inserts a document, and returns its id.</summary>
    public long Insert(DocumentRequest request)
    {
        string document = DocumentText.Write(request.Document ?? throw new FormatException("There is no document to insert."));
        return _file.Change(connection =>
        {
            // Not with RETURNING: it delays the write until the result is read, when SQLite no longer waits for a locked file.
            using SqliteCommand insert = DocumentFile.CreateCommand(connection,
                "INSERT INTO documents (database, collection, document) VALUES ($0, $1, $2); SELECT last_insert_rowid()",
                request.Database, request.Collection, document);
            return (long)insert.ExecuteScalar()!;
        });
    }

    /// <summary>Updates the first matching document. False if there is none.</summary>
    public bool Update(DocumentRequest request) => _file.HasData && _file.Change(connection =>
    {
        if (FindRows(connection, request).FirstOrDefault() is not { } row) return false;

        DocumentPaths.Set(row.Document, request.Changes, request.Filter);
        string document = DocumentText.Write(row.Document);
        using SqliteCommand update =
            DocumentFile.CreateCommand(connection, "UPDATE documents SET document = $0 WHERE id = $1", document, row.Id);
        return update.ExecuteNonQuery() == 1;
    });

    /// <summary>Deletes the first matching document. False if there is none.</summary>
    public bool Delete(DocumentRequest request) => _file.HasData && _file.Change(connection =>
    {
        if (FindRows(connection, request).FirstOrDefault() is not { } row) return false;

        using SqliteCommand delete = DocumentFile.CreateCommand(connection, "DELETE FROM documents WHERE id = $0", row.Id);
        return delete.ExecuteNonQuery() == 1;
    });

    private static IEnumerable<Row> FindRows(SqliteConnection connection, DocumentRequest request)
    {
        using SqliteCommand select = DocumentFile.CreateCommand(connection,
            "SELECT id, document FROM documents WHERE database = $0 AND collection = $1 ORDER BY id", request.Database, request.Collection);
        using SqliteDataReader rows = select.ExecuteReader();
        while (rows.Read())
        {
            string json = rows.GetString(1);
            JsonObject document = JsonNode.Parse(json)!.AsObject();
            if (DocumentPaths.Matches(document, request.Filter)) yield return new Row(rows.GetInt64(0), json, document);
        }
    }

    private sealed record Row(long Id, string Json, JsonObject Document);
}
